/*
 * Decodes a picture and prepares its pixels for a texture. One that needs a page of its own
 * becomes a texture in the constructor; any other keeps premultiplied pixels until ToTexture
 * copies them into a page.
 */
#include "engine/drawing/PictureFile.h"

#include <SDL_image.h>

#include "engine/drawing/TexturePage.h"
#include "engine/values/Log.h"

PictureFile::PictureFile(int width, int height, const uint32_t* from) : width(width), height(height) {
  if (PageTexture::IsAlone(width, height)) {
    texture = Texture::FromPixels(width, height, from);
  } else {
    pixels.resize(static_cast<size_t>(width) * height);
    Premultiply(from, pixels.data(), pixels.size());
  }
}

std::unique_ptr<PictureFile> PictureFile::Read(std::string_view bytes, std::string_view name) {
  constexpr int kLargestSide = 8192;
  // Once, before two threads need it.
  static const int kinds [[maybe_unused]] = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  // The 1 lets SDL close the reader itself, also when loading fails.
  SDL_Surface* loaded = IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
  const bool fits = loaded && loaded->w <= kLargestSide && loaded->h <= kLargestSide;
  SDL_Surface* surface = loaded;
  if (fits && loaded->format->format != SDL_PIXELFORMAT_RGBA32) {
    surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(loaded);
  }
  std::unique_ptr<PictureFile> file;
  if (fits && surface) {  // rows of whole pixels have no gaps between them
    file =
        std::make_unique<PictureFile>(surface->w, surface->h, static_cast<const uint32_t*>(surface->pixels));
  } else {
    // A picture that is too large was never converted, so `surface` is still the loaded one and is
    // freed below. After a failed conversion it is null, which SDL_FreeSurface accepts.
    Log::Warning("the picture ", name,
                 " can't be read: ", loaded && !fits ? "it is too large" : SDL_GetError());
  }
  SDL_FreeSurface(surface);
  return file;
}

// A large picture gives the same texture at each call, a small one a new texture each time.
std::shared_ptr<Texture> PictureFile::ToTexture() const {
  if (texture) return texture;
  std::shared_ptr<PageTexture> made = PageTexture::Create(width, height);
  made->UpdatePremultiplied({0, 0, width, height}, pixels.data());
  return made;
}
