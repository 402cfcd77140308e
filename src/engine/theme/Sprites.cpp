/*
 * Turns a sprite's name into a picture and draws it. A lookup asks the atlases, then what was
 * found before, then the source, and at last makes the picture here, down to a tile with initials.
 * While picture time is limited, a worker thread paints and the game's thread asks again in later
 * frames until it can finish the result. The lookups share one State, whose drawn pictures hold
 * for a single scale and whose edition goes up when atlases, source or scale change. A sprite then
 * lays its picture over four corners, whole, cut in nine or partly filled.
 */
#include "engine/theme/Sprites.h"

#include <atomic>
#include <deque>

#include "engine/drawing/PictureTime.h"
#include "engine/drawing/ReadTarget.h"
#include "engine/drawing/TexturePage.h"
#include "engine/models/Models.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/TextLayout.h"
#include "engine/theme/FineSigns.h"
#include "engine/theme/Painting.h"
#include "engine/theme/Theme.h"
#include "engine/theme/ThemeIcons.h"
#include "engine/values/WorkThread.h"

namespace {

// Painted on another thread.
struct Coming {
  // Set last by the painter with release and read with acquire: the other two members belong to
  // the painter until this is true, and to the game's thread from then on.
  std::atomic<bool> isDone{false};
  // Stays false for models and for names that neither the theme nor the icons can draw; whoever
  // fetches the result draws a tile instead.
  bool isPainted = false;
  Painting painting;
};

struct State {
  std::vector<std::shared_ptr<Atlas>> atlases;
  std::function<std::shared_ptr<Atlas>(const std::string&)> handler;
  SpriteLibrary::Source source;
  using ByName = std::map<std::string, std::shared_ptr<const Sprite>, std::less<>>;
  // Also holds what is in drawn, by the same pointers. Sprites from atlases aren't kept here.
  ByName found;                                                        // in the source, or drawn
  // Survives Renew, so a new source doesn't make the theme's pictures be painted again.
  ByName drawn;                                                        // the theme's and tiles, at this scale
  ByName fine;                                                         // some of them, at a multiple of it
  // Keyed by factor and name. Dropping an entry is how a job is called off: the job sees that it
  // is the last owner.
  std::map<std::string, std::shared_ptr<Coming>, std::less<>> coming;  // at this scale, and at multiples
  float scale = 1;
  std::deque<std::string> ahead;       // to be made before they are needed
  std::vector<std::string> preparing;  // some of them
  bool isThemeAhead = false;
  // A different number means that an earlier lookup may have another answer now.
  int edition = 0;
};
// Made on first use, as statics of other files may come here before this file's own are ready, and
// not deleted, so that it outlives them at exit.
State& The() {
  static auto* state = new State;
  return *state;
}

// "icon_res_food" gives "RF": the last two words, which tell most.
std::string Initials(std::string_view name) {
  std::string initials;
  bool isStart = true;
  for (char letter : name) {
    bool isWord = std::isalnum(static_cast<unsigned char>(letter)) != 0;
    if (isWord && isStart) initials += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    isStart = !isWord;
  }
  // "icon_3" gives "I3", as digits count too. A single word gives one letter, and a name without
  // letters or digits a question mark.
  return initials.size() > 2 ? initials.substr(initials.size() - 2) : initials.empty() ? "?" : initials;
}

// The same for a name on every machine.
uint32_t HashOf(std::string_view name) {
  // FNV-1a, whose unsigned product wraps the same way everywhere, while std::hash may differ
  // between libraries. The cast matters where char is signed.
  uint32_t hash = 2166136261;
  for (char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619;
  return hash;
}

Color TileColor(std::string_view name) {
  constexpr uint32_t kColors[] = {0x7a4a32, 0x8a6a2e, 0x56703a, 0x2f6a62, 0x3c5f86,
                                  0x5a4f8c, 0x7d4672, 0x8c4040, 0x5f5a50, 0x6f5a3e};
  // The name alone decides, so a tile keeps its colour at each scale. Another number of colours
  // would give many names a new one.
  return Color::Rgb(kColors[HashOf(name) % std::size(kColors)]);
}

// Draws tile and letters into an offscreen target and reads the pixels back. It uses the main
// canvas, so it must run on the game's thread.
std::shared_ptr<Texture> WithInitials(const std::shared_ptr<Texture>& tile, std::string_view name,
                                      float scale) {
  TextLayout text;
  text.SetStyle({.size = static_cast<int>(34 * scale), .bold = true, .markup = false, .align = {0.5f, 0.5f}});
  text.SetPaint(
      {.color = Theme::kText, .outline = Theme::kDeepWood.WithAlpha(0.8f), .top = {}, .bottom = {}});
  // The box is in the tile's pixels, which is why the letters' size was multiplied by the scale as
  // well.
  text.SetBox(TextFit::Shrink, tile->Width(), tile->Height());
  text.SetText(Initials(name));
  Canvas& canvas = Canvas::Main();
  float width = static_cast<float>(tile->Width()), height = static_cast<float>(tile->Height());
  const Vector2 corners[4] = {{0, 0}, {0, height}, {width, height}, {width, 0}};
  std::shared_ptr<Texture> target = ReadTarget(tile->Width(), tile->Height());
  canvas.Begin(target, {0, 0, 0, 0});
  canvas.Quad(tile, corners, {0, 0, 1, 1}, {}, {});
  text.Draw(canvas, corners);
  canvas.End();
  // On a shared page it costs no draw call of its own.
  return Texture::FromPixels(target->Width(), target->Height(), target->Pixels().data());
}

constexpr float kTile = 80;

bool IsModel(std::string_view name) {
  return name.starts_with("troop_") || name.starts_with("castle_");
}

// All but letters and models, on any thread.
bool Paint(std::string_view name, float scale, Painting& painting) {
  // The theme comes first, so it can also draw a name that would otherwise count as a model or an
  // icon.
  if (Theme::Paint(name, scale, painting)) return true;
  if (IsModel(name)) return false;
  constexpr float kOver = 6;  // long things and their shadows reach beyond
  constexpr float kFine = 3;  // for pictures that are shown several times as large as others
  if (name.starts_with("large_")) scale *= kFine;
  // Alone and large: it mostly lies on a frame or a button already.
  Sketch sign(kTile + 2 * kOver, kTile + 2 * kOver, scale);
  if (!ThemeIcons::DrawFor(name, sign, {kTile / 2 + kOver, kTile / 2 + kOver}, 1.85f)) return false;
  painting.Take(sign);
  // The sketch is 92 units wide, but 80 count as its size; the 6 on each side become overhang. So
  // a shadow neither shifts nor shrinks the sign in its box.
  painting.sprite.size = {kTile, kTile};
  painting.sprite.overhang = Border::All(kOver);
  return true;
}

std::shared_ptr<const Sprite> DrawTile(std::string_view name, float scale) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = name;
  sprite->size = {kTile, kTile};
  if (IsModel(name)) {                                       // as they look on the map
    const float fine = name.starts_with("castle_") ? 2 : 1;  // panels show castles large
    sprite->texture = Models::Picture(name, static_cast<int>(kTile * scale * fine));
    return sprite;
  }
  Sketch sketch(kTile, kTile, scale);
  Color color = TileColor(name);
  Shape tile = Shape::Box({1, 1, kTile - 2, kTile - 2}, 12);
  // Three layers, each inside the one before: 1.5 units of dark edge stay visible, then 2.5 of
  // brass, then the name's colour.
  sketch.Fill(tile, Theme::kDeepWood);
  sketch.Fill(tile.Grown(-1.5f), Theme::kBrass, Theme::kBrass * Color{0.55f, 0.5f, 0.45f});
  sketch.Fill(tile.Grown(-4), color * Color{1.25f, 1.25f, 1.25f}, color * Color{0.62f, 0.62f, 0.62f});
  sketch.Shade(tile.Grown(-4), 12, {0, 0, 0, 0.3f});
  sprite->texture = WithInitials(sketch.Finish(), name, scale);
  return sprite;
}

// Does all the work before it returns, whatever it costs, and never answers with none.
std::shared_ptr<const Sprite> DrawNow(std::string_view name, float scale) {
  Painting painting;
  return Paint(name, scale, painting) ? painting.Finish() : DrawTile(name, scale);
}

WorkThread& ThePainter() {
  static auto* painter = new WorkThread;
  return *painter;
}

// None while it is being painted beside the game, or while the frame has no time to finish it.
std::shared_ptr<const Sprite> DrawInTime(std::string_view name, int factor) {
  State& state = The();
  const float scale = state.scale * static_cast<float>(factor);
  if (!PictureTime::IsLimited()) return DrawNow(name, scale);
  std::string key = Concat(factor, name);
  auto known = state.coming.find(key);
  if (known == state.coming.end()) {
    auto coming = std::make_shared<Coming>();
    // The job gets its own copy of the name, as the view may be gone when it runs.
    ThePainter().Add([coming, name = std::string(name), scale] {
      // Map and job hold one count each, so 1 means that Renew has dropped the entry. A job that
      // starts at once isn't fooled: the local pointer counts until it is moved into the map.
      if (coming.use_count() == 1) return;  // the window has another size by now
      Log::Guard(name, [&] { coming->isPainted = Paint(name, scale, coming->painting); });
      coming->isDone.store(true, std::memory_order_release);
    });
    state.coming.emplace(std::move(key), std::move(coming));
    // The first request just starts the painting. Callers must take none as "ask again" and not
    // remember it.
    return nullptr;
  }
  // The entry stays in both cases, so a finished painting waits for a frame with time left.
  if (!known->second->isDone.load(std::memory_order_acquire) || !PictureTime::IsLeft()) return nullptr;
  const PictureTime::Making making;
  // Taken out of the map before the entry is erased, so the painting lives until it is finished
  // below.
  const std::shared_ptr<Coming> coming = std::move(known->second);
  state.coming.erase(known);
  return coming->isPainted ? coming->painting.Finish() : DrawTile(name, scale);
}

std::shared_ptr<const Sprite> Drawn(std::string_view name) {
  State& state = The();
  if (auto known = state.drawn.find(name); known != state.drawn.end()) return known->second;
  return state.drawn[std::string(name)] = DrawNow(name, state.scale);
}

std::shared_ptr<const Sprite> Finer(std::string_view name, const Sprite& usual, float times) {
  constexpr float kLargest = 100;  // what is larger by itself, clouds for one, is meant to be soft
  // Size is looked at before any drawing: a sign of 80 units may be made finer, a picture of 101
  // stays as it is.
  if (!usual.border.IsEmpty() || std::max(usual.size.x, usual.size.y) > kLargest) return nullptr;
  if (name.starts_with("large_") || name.starts_with("castle_")) return nullptr;  // fine already
  State& state = The();
  auto drawn = state.drawn.find(name);
  // Compares addresses, not names: a sprite of the same name from an atlas or the source looks
  // different, and a finer drawing of the theme's would replace the wrong picture.
  if (drawn == state.drawn.end() || drawn->second.get() != &usual) return nullptr;
  // 1.6 and 2 times give factor 2; 2.5 gives 3, and so does 5, which is then still stretched a
  // little.
  const int factor = times > 2 ? 3 : 2;
  std::string key = Concat(factor, name);
  if (auto known = state.fine.find(key); known != state.fine.end()) return known->second;
  auto sprite = DrawInTime(name, factor);
  // None isn't kept, or the finer picture would never be asked for again.
  if (sprite) state.fine.emplace(std::move(key), sprite);
  return sprite;
}

void PrepareTheme() {
  for (std::string_view name : Theme::Names()) {
    if (!name.starts_with("start_")) SpriteLibrary::Prepare(name);  // the first screen has come and gone
  }
}

// A panel's first opening would wait for all that it shows.
const bool isDrawnAhead = SpareTime::Add([] {
  constexpr size_t kAtOnce = 4;  // or what is needed now would wait for them
  State& state = The();
  // Queues the theme's names once per scale: SetPixelsPerUnit resets the flag.
  if (!std::exchange(state.isThemeAhead, true)) PrepareTheme();
  // Asking is what moves a picture on: the first request starts its painting, a later one finishes
  // it. The search stops at the first that is ready, so a step completes at most one.
  const auto made = std::ranges::find_if(
      state.preparing, [](const std::string& name) { return SpriteLibrary::FindInTime(name) != nullptr; });
  if (made != state.preparing.end()) {
    state.preparing.erase(made);
    return true;
  }
  // A name stays in preparing until its sprite is there, so at most four from this queue are under
  // way at a time.
  if (state.ahead.empty() || state.preparing.size() == kAtOnce) return false;
  state.preparing.push_back(std::move(state.ahead.front()));
  state.ahead.pop_front();
  return true;
});

std::shared_ptr<const Sprite> InAtlases(std::string_view name) {
  std::vector<std::shared_ptr<Atlas>>& atlases = The().atlases;
  // Backwards, so the atlas added last wins. The test comes before the decrement, which keeps the
  // unsigned index right for an empty list too.
  for (size_t i = atlases.size(); i-- > 0;) {
    if (auto sprite = atlases[i]->Find(name)) return sprite;
  }
  return nullptr;
}

}  // namespace

void Sprite::Draw(Canvas& canvas, const Vector2 (&corners)[4], float width, float height, const Color& top,
                  const Color& bottom) const {
  if (!texture || width <= 0 || height <= 0) return;
  // The steps that one unit to the right and one up make on the canvas. Places go through them, so
  // a turned or slanted box needs nothing more.
  Vector2 right = (corners[3] - corners[0]) / width, up = (corners[1] - corners[0]) / height;
  auto at = [&](float x, float y) { return corners[0] + right * x + up * y; };
  // Where the picture is cut: in units of the widget, and as shares of the texture.
  struct Cuts {
    float places[4], shares[4];
  };
  const bool isFrame = !border.IsEmpty();
  // Works for one direction at a time. A frame of natural length 80 with borders of 20, drawn 100
  // long, is cut at 0, 20, 80 and 100, and its texture at 0, 0.25, 0.75 and 1.
  auto cut = [isFrame](float length, float natural, float low, float high, float lowOver, float highOver) {
    // Borders that don't fit shrink together: 20 and 20 in a length of 30 become 15 and 15, and
    // the middle vanishes.
    float shrink = low + high > length ? length / (low + high) : 1;
    float whole = std::max(natural + lowOver + highOver, 1e-3f);
    // An 80 unit picture drawn 160 long has its overhang of 6 doubled to 12, while a frame's
    // overhang keeps its width like its border.
    float over = isFrame ? 1 : length / std::max(natural, 1e-3f);  // a picture grows as a whole
    return Cuts{{-lowOver * over, low * shrink, length - high * shrink, length + highOver * over},
                {0, (lowOver + low) / whole, 1 - (highOver + high) / whole, 1}};
  };
  Cuts columns = cut(width, size.x, border.left, border.right, overhang.left, overhang.right);
  Cuts rows = cut(height, size.y, border.bottom, border.top, overhang.bottom, overhang.top);
  auto colorAt = [&](float y) { return top == bottom ? top : Lerp(bottom, top, Clamp01(y / height)); };
  float insetX = 0, insetY = 0;
  static std::vector<Vertex> quads;  // kept for their memory; drawing doesn't nest
  quads.clear();
  auto part = [&](int x0, int x1, int y0, int y1) {
    float left = columns.places[x0], end = columns.places[x1], low = rows.places[y0], high = rows.places[y1];
    // Leaves out middles without room and borders of no width.
    if (end <= left || high <= low) return;
    // Places count from below but the texture from its top, hence the 1 minus the upper share.
    Rect uv{columns.shares[x0], 1 - rows.shares[y1], columns.shares[x1] - columns.shares[x0],
            rows.shares[y1] - rows.shares[y0]};
    // Just the middle column starts at 1; the row below does the same for heights. A whole picture
    // starts at 0 and isn't touched.
    if (x0 == 1) uv = {uv.x + insetX, uv.y, uv.width - 2 * insetX, uv.height};
    if (y0 == 1) uv = {uv.x, uv.y + insetY, uv.width, uv.height - 2 * insetY};
    const Color upper = colorAt(high), lower = colorAt(low);
    quads.push_back({at(left, low), {uv.x, uv.Top()}, lower});
    quads.push_back({at(left, high), {uv.x, uv.y}, upper});
    quads.push_back({at(end, high), {uv.Right(), uv.y}, upper});
    quads.push_back({at(end, low), {uv.Right(), uv.Top()}, lower});
  };
  if (!isFrame) {
    // From the first cut to the last, so the overhang is drawn along with the picture.
    part(0, 3, 0, 3);
    return canvas.Quads(texture, quads);
  }
  // A stretched middle starts at the middle of its first texel, or the border would smear into it.
  auto inset = [](Cuts& cuts, float texels, float pixelsPerUnit) {
    float share = cuts.shares[2] - cuts.shares[1];
    // Leaves a middle alone that is drawn at about its own size. With half of 80 texels, 40 pixels
    // need no inset, while 60 are more than 41 and get one of 0.5 / 80.
    if ((cuts.places[2] - cuts.places[1]) * pixelsPerUnit <= share * texels + 1) return 0.0f;
    // Half the share at most, or a middle narrower than a texel would be read backwards.
    return std::min(0.5f / texels, share / 2);
  };
  insetX = inset(columns, static_cast<float>(texture->Width()), right.Length());
  insetY = inset(rows, static_cast<float>(texture->Height()), up.Length());
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) part(x, x + 1, y, y + 1);
  }
  canvas.Quads(texture, quads);
}

void Sprite::DrawFilled(Canvas& canvas, const Vector2 (&corners)[4], Filling filling, float amount,
                        const Color& color) const {
  // Values beyond 0 to 1 count as empty or full.
  amount = Clamp01(amount);
  if (!texture || amount <= 0) return;
  // The outline of the filled part, 0 to 1 from the lower left, with its first point seeing all others.
  std::vector<Vector2> outline;
  if (filling == Filling::Right) {
    outline = {{0, 0}, {0, 1}, {amount, 1}, {amount, 0}};
  } else if (filling == Filling::Up) {
    outline = {{0, 0}, {0, amount}, {1, amount}, {1, 0}};
  } else {
    // The corners in the order in which a hand going clockwise from the top passes them, at 1/8,
    // 3/8, 5/8 and 7/8 of a turn.
    constexpr Vector2 kAround[] = {{1, 1}, {1, 0}, {0, 0}, {0, 1}};
    outline = {{0.5f, 0.5f}, {0.5f, 1}};
    for (int i = 0; i < 4 && amount > 0.125f + 0.25f * static_cast<float>(i); ++i)
      outline.push_back(kAround[i]);
    // For 0.5 the loop has added the two right corners; the angle is half a turn, the ray points
    // down, and the outline ends at (0.5, 0).
    float angle = amount * 2 * kPi;
    Vector2 ray{std::sin(angle), std::cos(angle)};
    // Dividing by the longer side of the ray carries the point to the edge of the square instead
    // of a circle.
    outline.push_back(Vector2{0.5f, 0.5f} + ray * (0.5f / std::max(std::abs(ray.x), std::abs(ray.y))));
  }
  Vector2 right = corners[3] - corners[0], up = corners[1] - corners[0];
  // Turns a place in the box into one in the texture, past the overhang: with size 80 and 6 on
  // both sides, 0 becomes 6 / 92. Without any size the place is used as it is.
  auto share = [](float place, float natural, float low, float high) {
    const float whole = natural + low + high;
    return whole > 0 ? (low + place * natural) / whole : place;
  };
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  for (Vector2 point : outline) {
    const Vector2 uv{share(point.x, size.x, overhang.left, overhang.right),
                     1 - share(point.y, size.y, overhang.bottom, overhang.top)};
    vertices.push_back({corners[0] + right * point.x + up * point.y, uv, color});
  }
  // A fan around the first point: four points give the triangles 0 1 2 and 0 2 3.
  for (int i = 2; i < static_cast<int>(outline.size()); ++i) indices.insert(indices.end(), {0, i - 1, i});
  canvas.Triangles(texture, vertices, indices);
}

std::shared_ptr<const Sprite> Sprite::WithSaturation(float saturation) const {
  // Whole percents, so 0.501 and 0.5 share a copy and there are at most 101 of them.
  int share = static_cast<int>(Clamp01(saturation) * 100 + 0.5f);
  // A reference into the map: what is assigned to it below is remembered. Without a texture the
  // entry stays none.
  std::shared_ptr<const Sprite>& known = faded[share];
  if (known || !texture) return known;
  const PictureTime::Making making;
  auto copy = std::make_shared<Sprite>(*this);
  // The copy would otherwise hold on to the faded sprites of its original.
  copy->faded.clear();
  // The cast isn't checked: a sprite that is to be faded must have a PageTexture.
  copy->texture = static_cast<const PageTexture&>(*texture).Faded(share);
  known = copy;
  return known;
}

std::shared_ptr<const Sprite> Sprite::WithSaturationInTime(float saturation) const {
  // Must round as WithSaturation does, or it would look for another copy than the one that is
  // made.
  const bool isMade = faded.contains(static_cast<int>(Clamp01(saturation) * 100 + 0.5f));
  return isMade || PictureTime::IsLeft() ? WithSaturation(saturation) : nullptr;
}

void Atlas::Put(Sprite sprite) {
  // A sprite put again under its name keeps its place in the order of names.
  if (!sprites.count(sprite.name)) names.push_back(sprite.name);
  // Copied first, as the sprite with its name is moved away in the next statement.
  std::string key = sprite.name;
  sprites[key] = std::make_shared<Sprite>(std::move(sprite));
}

void Atlas::Tell() {
  ++The().edition;
  auto told = listeners;  // a listener may take itself away
  for (auto& [number, listener] : told) {
    // Skips those that an earlier listener took away during this round. One that is added
    // meanwhile is first called at the next change.
    if (listeners.count(number)) listener();
  }
}

void Atlas::Add(Sprite sprite) {
  Put(std::move(sprite));
  Tell();
}

// Listeners hear of it once, after the last sprite is in. Sprites handed out earlier live on with
// their holders.
void Atlas::Replace(std::vector<Sprite> all) {
  names.clear();
  sprites.clear();
  for (Sprite& sprite : all) Put(std::move(sprite));
  Tell();
}

std::shared_ptr<const Sprite> Atlas::Find(std::string_view sprite) const {
  auto found = sprites.find(sprite);
  return found != sprites.end() ? found->second : nullptr;
}

int Atlas::OnChange(std::function<void()> listener) {
  // Numbers go up and aren't given out again, so an old one can't reach somebody else's listener.
  listeners[++lastListener] = std::move(listener);
  return lastListener;
}

std::shared_ptr<const Sprite> SpriteLibrary::Find(std::string_view name) {
  if (name.empty()) return nullptr;
  // Asked before the cache and not stored in it, so an atlas that comes or goes counts from the
  // next lookup on.
  if (auto sprite = InAtlases(name)) return sprite;
  State& state = The();
  if (auto known = state.found.find(name); known != state.found.end()) return known->second;
  const PictureTime::Making making;
  std::shared_ptr<const Sprite> found = state.source ? state.source(name) : nullptr;
  // The source goes before the theme. Either answer is kept until Renew, so the source isn't asked
  // about this name again before that.
  return state.found[std::string(name)] = found ? found : Drawn(name);
}

// Like Find, but may answer none for now; whoever shows the sprite has to ask again.
std::shared_ptr<const Sprite> SpriteLibrary::FindInTime(std::string_view name) {
  State& state = The();
  const bool isMade = !PictureTime::IsLimited() || name.empty() || state.found.contains(name) ||
                      state.drawn.contains(name) || InAtlases(name);
  // Nothing has to be painted here, or there is no limit to keep.
  if (isMade) return Find(name);
  if (!PictureTime::IsLeft()) return nullptr;
  const PictureTime::Making making;
  // The source is asked once: from then on the picture is being painted.
  const bool isComing = state.coming.contains(Concat(1, name));
  std::shared_ptr<const Sprite> found = state.source && !isComing ? state.source(name) : nullptr;
  // Just what was drawn here goes into drawn, not what the source gave: Finer relies on that.
  if (!found && (found = DrawInTime(name, 1))) state.drawn.emplace(name, found);
  if (found) state.found.emplace(name, found);
  return found;
}

// Queues the name without a look at the atlases or the queue itself. A name that is there twice
// costs little, as its second request finds the finished sprite.
void SpriteLibrary::Prepare(std::string_view name) {
  if (!name.empty() && !The().found.contains(name)) The().ahead.emplace_back(name);
}

// Makes no sprites by itself: textures come from the game's thread, at the next lookup.
void SpriteLibrary::AwaitPainter() {
  ThePainter().Finish();
}

void SpriteLibrary::SetSource(Source source) {
  The().source = std::move(source);
  Renew();
}

// Forgets what depends on the source, and what is still being painted. Drawn and fine pictures
// stay, as they depend on the scale alone.
void SpriteLibrary::Renew() {
  The().found.clear();
  The().coming.clear();
  ++The().edition;
}

std::shared_ptr<const Sprite> FineSigns::FindInTime(std::string_view name, const Sprite& usual, float times) {
  // None tells the caller to stay with the usual sprite; exactly 1.5 times is not yet enough.
  return times > kSoft ? Finer(name, usual, times) : nullptr;
}

bool SpriteLibrary::Has(std::string_view name) {
  const std::vector<std::string_view>& names = Theme::Names();
  // Find draws a tile even for an unknown name, so its answer couldn't tell whether a picture
  // exists. The source isn't asked here.
  return InAtlases(name) || std::find(names.begin(), names.end(), name) != names.end();
}

void SpriteLibrary::Add(std::shared_ptr<Atlas> atlas) {
  if (std::ranges::find(The().atlases, atlas) != The().atlases.end()) return;
  // An atlas of the same name gives way, and the new one goes to the end, where it is asked first.
  // The very same atlas, added again, has kept its place above.
  Remove(atlas->Name());
  The().atlases.push_back(std::move(atlas));
  ++The().edition;
}

void SpriteLibrary::Remove(const std::string& name) {
  if (std::erase_if(The().atlases, [&](auto& atlas) { return atlas->Name() == name; })) ++The().edition;
}

std::shared_ptr<Atlas> SpriteLibrary::FindAtlas(const std::string& name) {
  State& state = The();
  for (auto& atlas : state.atlases) {
    if (atlas->Name() == name) return atlas;
  }
  // A refusal isn't remembered: the handler is asked again next time.
  std::shared_ptr<Atlas> answer = state.handler ? state.handler(name) : nullptr;
  if (answer) Add(answer);
  return answer;
}

void SpriteLibrary::SetAtlasHandler(std::function<std::shared_ptr<Atlas>(const std::string&)> handler) {
  The().handler = std::move(handler);
}

void SpriteLibrary::SetPixelsPerUnit(float scale) {
  // In steps, so that dragging a window's edge doesn't draw everything anew each time.
  scale = std::clamp(std::round(scale * 4) / 4, 0.5f, 4.0f);
  // 1.1 has become 1 by now and 1.15 has become 1.25, so small changes of a window mostly end
  // here.
  if (scale == The().scale) return;
  The().scale = scale;
  The().drawn.clear();
  The().fine.clear();
  // Lets the spare time queue the theme again, as its pictures were just thrown away.
  The().isThemeAhead = false;
  // Empties found, which still points to pictures of the old scale, and coming, so that late
  // paintings at that scale aren't taken for new ones.
  Renew();
}

int SpriteLibrary::Edition() {
  return The().edition;
}
