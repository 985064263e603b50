/** Every shared piece in all its states: look here before writing a new one. */
export function GalleryPage() {
  return <h1>Gallery</h1>;
}
