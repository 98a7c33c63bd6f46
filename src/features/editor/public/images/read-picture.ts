/** Without the request layer: the picture may come from elsewhere, where the user's token must not go. */
export async function readPicture(address: string | undefined): Promise<Blob> {
  if (!address) throw new Error('The picture has no address');
  const response = await fetch(address);
  if (!response.ok) throw new Error(`The picture could not be read: ${response.status}`);
  return response.blob();
}
