/*
 * Draws named sprites and raw textures into the rectangle of a widget. An Image looks its sprite
 * up by name and keeps the result, then may swap it for a finer or a less saturated one before
 * drawing it whole or partly filled. A Picture holds its texture itself, makes a grey copy on
 * demand and can crop instead of stretching. Both skip drawing when they have no picture or are
 * practically transparent.
 */
#include "engine/widgets/Image.h"

#include "engine/theme/FineSigns.h"

REGISTER_COMPONENT(Image)
REGISTER_COMPONENT(Picture)

namespace {

// Lower left, upper left, upper right, lower right.
void ToCorners(const Painter& painter, const SceneObject& object, const Rect& area, Vector2 (&corners)[4]) {
  corners[0] = painter.ToPixels(object.ToWorld(Vector3(area.x, area.y)));
  corners[1] = painter.ToPixels(object.ToWorld(Vector3(area.x, area.Top())));
  corners[2] = painter.ToPixels(object.ToWorld(Vector3(area.Right(), area.Top())));
  corners[3] = painter.ToPixels(object.ToWorld(Vector3(area.Right(), area.y)));
}

Rect Fitted(const Rect& area, Vector2 size) {
  // Without a usable size there is no proportion to keep, and the division below would fail.
  // Otherwise the smaller scale wins: a 50 by 50 picture in 200 by 100 is scaled by 2 and centred
  // as 100 by 100.
  if (size.x <= 0 || size.y <= 0) return area;
  float scale = std::min(area.width / size.x, area.height / size.y);
  Vector2 fitted = size * scale;
  return {area.Center().x - fitted.x / 2, area.Center().y - fitted.y / 2, fitted.x, fitted.y};
}

}  // namespace

std::span<const std::string_view> EnumNames(Fill) {
  static constexpr std::string_view names[] = {"none", "horizontal", "vertical", "radial"};
  return names;
}

void DrawSprite(Painter& painter, const SceneObject& object, const Rect& area, std::string_view name,
                const Color& tint) {
  auto picture = SpriteLibrary::FindInTime(name);
  if (!picture) return;
  Vector2 corners[4];
  ToCorners(painter, object, area, corners);
  picture->Draw(painter.canvas, corners, area.width, area.height, tint, tint);
}

void Image::SetSprite(std::string name) {
  sprite = std::move(name);
}

const Sprite* Image::Found(bool isDrawing) const {
  // The kept sprite holds for one name and one edition of the library; a change of either causes a
  // new lookup. A failed lookup leaves all three fields alone, so the next call tries again.
  if (edition != SpriteLibrary::Edition() || foundName != sprite) {
    auto current = isDrawing ? SpriteLibrary::FindInTime(sprite) : SpriteLibrary::Find(sprite);
    // It is asked for again in the next frame. Until then an earlier picture of that name, of another
    // window's size for one, is better than none.
    if (!current && !sprite.empty()) return foundName == sprite ? found.get() : nullptr;
    found = std::move(current);
    edition = SpriteLibrary::Edition();
    foundName = sprite;
  }
  return found.get();
}

void Image::MakePixelPerfect() {
  if (const Sprite* picture = Found()) {
    SetSize(static_cast<int>(picture->size.x), static_cast<int>(picture->size.y));
  }
}

void Image::Draw(Painter& painter) {
  const Sprite* picture = Found(true);
  float visible = picture ? DrawnAlpha() : 0;
  if (visible <= 0.001f) return;
  // How much larger than its own height the sprite is drawn: 96 units for a height of 48 gives 2.
  // The lower bound of 1 prevents a division by zero.
  const float times = LocalRect().height / std::max(picture->size.y, 1.0f);
  const std::shared_ptr<const Sprite> fine = FineSigns::FindInTime(sprite, *picture, times);
  if (fine) picture = fine.get();
  // `fine` and `faded` own what `picture` may point to from here on, so both must live until the
  // drawing is done.
  std::shared_ptr<const Sprite> faded;
  if (saturation < 1 || isShadeGrey) {
    faded = picture->WithSaturationInTime(isShadeGrey ? 0 : saturation);
    if (!faded) return;
    picture = faded.get();
  }
  Color tint = color * shade * Color{1, 1, 1, visible};
  Rect area = keepAspect ? Fitted(LocalRect(), picture->size) : LocalRect();
  Vector2 corners[4];
  ToCorners(painter, *object, area, corners);
  if (flipped) {
    // Swapping the left corners with the right ones mirrors the picture without touching its area.
    std::swap(corners[0], corners[3]);
    std::swap(corners[1], corners[2]);
  }
  if (fill == Fill::None || fillAmount >= 1) {
    picture->Draw(painter.canvas, corners, area.width, area.height, tint, tint);
  } else {
    // Indexed by the value of Fill, so the order must match that enum. The first entry only fills
    // the place of None, which the branch above has already drawn.
    static constexpr Filling kWays[] = {Filling::Right, Filling::Right, Filling::Up, Filling::Clockwise};
    picture->DrawFilled(painter.canvas, corners, kWays[static_cast<int>(fill)], fillAmount, tint);
  }
}

void Picture::MakePixelPerfect() {
  if (texture) SetSize(texture->Width(), texture->Height());
}

const std::shared_ptr<Texture>& Picture::Shown() {
  if (!isGrey) return texture;
  // The grey copy is kept until SetTexture or SetGrey drops it, so the conversion isn't repeated
  // in each frame.
  if (!greyed) {
    Sprite whole;
    whole.texture = texture;
    greyed = whole.WithSaturation(0)->texture;
  }
  return greyed;
}

void Picture::Draw(Painter& painter) {
  float visible = texture ? DrawnAlpha() : 0;
  if (visible <= 0.001f) return;
  Vector2 corners[4];
  ToCorners(painter, *object, LocalRect(), corners);
  Rect uv{0, 0, 1, 1};
  // Cuts the longer side evenly at both ends. A texture of 400 by 200 in a square widget has
  // proportions 2 against 1, so uv starts at 0.25 and is 0.5 wide. A height of zero would divide
  // by zero and leaves the texture whole.
  if (covers && texture->Height() > 0 && height > 0) {
    float own = static_cast<float>(texture->Width()) / texture->Height();
    float wanted = static_cast<float>(width) / height;
    if (own > wanted) {
      uv = {(1 - wanted / own) / 2, 0, wanted / own, 1};
    } else {
      uv = {0, (1 - own / wanted) / 2, 1, own / wanted};
    }
  }
  Color tint = color.WithAlpha(color.a * visible);
  painter.canvas.Quad(Shown(), corners, uv, tint, tint);
}
