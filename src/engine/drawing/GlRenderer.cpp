/*
 * Keeps a texture in the driver for each page it meets and draws batches of triangles into pages
 * or into the window. GlRenderer::Create makes the context, loads the functions and hands out the
 * renderer; Draw then aims at its target, sends all vertices and indices at once and goes through
 * the batches in order, uploading pages that have changed in memory. contextNumber ties each
 * GlPage to the context it was made in, so pages from a lost one are made anew at their next use.
 * Buffers and vertex layout are set up once for each context, in Start, and later calls lean on
 * them.
 */
#include "engine/drawing/GlRenderer.h"

#include <SDL.h>
#include <SDL_opengles2.h>

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/device/Display.h"
#include "engine/values/Log.h"

// The functions come from the driver at run time, so one program runs with and without one.
// clang-format off
#define GL_FUNCTIONS(F) \
  F(ActiveTexture) F(AttachShader) F(BindAttribLocation) F(BindBuffer) F(BindFramebuffer) \
  F(BindRenderbuffer) F(BindTexture) F(BlendFunc) F(BufferData) F(BufferSubData) F(Clear) F(ClearColor) F(CompileShader) \
  F(CopyTexSubImage2D) F(CreateProgram) F(CreateShader) F(DeleteFramebuffers) F(DeleteRenderbuffers) \
  F(DeleteTextures) F(DepthFunc) F(DepthMask) F(Disable) F(DrawElements) F(Enable) \
  F(EnableVertexAttribArray) F(FramebufferRenderbuffer) F(FramebufferTexture2D) F(GenBuffers) \
  F(GenFramebuffers) F(GenRenderbuffers) F(GenTextures) F(GetProgramiv) F(GetString) F(GetUniformLocation) \
  F(LinkProgram) F(PixelStorei) F(ReadPixels) F(RenderbufferStorage) F(Scissor) F(ShaderSource) \
  F(TexImage2D) F(TexParameteri) F(TexSubImage2D) F(Uniform3f) F(UseProgram) F(VertexAttribPointer) \
  F(Viewport)
// clang-format on

namespace {

// The list is spread out twice: here into typed pointers, and in Load into lookups by name. A new
// function needs only its entry there.
struct Functions {
#define DECLARE(name) decltype(&::gl##name) name = nullptr;
  GL_FUNCTIONS(DECLARE)
#undef DECLARE
  bool Load() {
    bool isWhole = true;
    auto load = [&](auto& function, const char* name) {
      function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(SDL_GL_GetProcAddress(name));
      isWhole &= function != nullptr;
    };
#define LOAD(name) load(name, "gl" #name);
    GL_FUNCTIONS(LOAD)
#undef LOAD
    return isWhole;
  }
};
Functions gl;
int contextNumber = 0;  // grows with each context; what an older one made is gone

struct GlPage : DevicePage {
  ~GlPage() override {
    // The names died with their context, and the same numbers may by now belong to pages of the
    // new one.
    if (context != contextNumber) return;
    gl.DeleteTextures(1, &texture);
    if (frame) gl.DeleteFramebuffers(1, &frame);
    if (depth) gl.DeleteRenderbuffers(1, &depth);
  }
  int context = contextNumber;
  GLuint texture = 0, frame = 0, depth = 0;
};

// The third number of `scale` turns the picture over for the window, whose rows run from the bottom.
constexpr const char* kVertexShader = R"(
attribute vec3 position;
attribute vec2 place;
attribute vec4 tint;
uniform vec3 scale;
varying vec2 uv;
varying vec4 color;
void main() {
  uv = place;
  color = tint;
  gl_Position = vec4(position.x * scale.x - 1.0, (position.y * scale.y - 1.0) * scale.z,
                     clamp(position.z / 4000.0, -1.0, 1.0), 1.0);
})";
// Build puts SOLID in front for batches with depth: a pixel that is nearly clear would otherwise
// write its depth and hide what comes later behind it. 0.002 is less than 1/255, so the faintest
// 8-bit opacity still shows.
constexpr const char* kFragmentShader = R"(
#ifdef GL_ES
precision mediump float;
#endif
#ifdef GL_FRAGMENT_PRECISION_HIGH
varying highp vec2 uv;
#else
varying vec2 uv;
#endif
varying vec4 color;
uniform sampler2D page;
void main() {
  vec4 result = texture2D(page, uv) * color;
#ifdef SOLID
  if (result.a < 0.002) discard;
#endif
  gl_FragColor = result;
})";

class GlCanvasRenderer : public Renderer {
 public:
  GlCanvasRenderer(SDL_Window* window, SDL_GLContext context) : window(window), context(context) {}
  ~GlCanvasRenderer() override {
    // Pages may outlive the renderer; with the number raised they no longer call into the deleted
    // context.
    ++contextNumber;
    SDL_GL_DeleteContext(context);
  }
  bool Start();

  void Clear(TexturePage& target, uint32_t color) override;
  void ClearDepth(TexturePage& target) override;
  void Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
            std::span<const Batch> batches) override;
  bool Prepare(TexturePage& page) override;
  bool IsFar() const override { return true; }
  void Read(TexturePage& page) override;
  void Present(TexturePage& screen) override;
  bool IsScreenTurned() const override { return true; }
  // Raising the number makes Bind treat each earlier page as lost; Start then builds the programs
  // and buffers again for the new context.
  void Reset() override {
    ++contextNumber;
    hasCopied = false;
    Start();
  }

 private:
  struct Program {
    GLuint id = 0;
    GLint scale = 0;
  };
  static Program Build(const char* defines);
  GlPage& Bind(TexturePage& page);
  GlPage& Upload(TexturePage& page);
  void UploadPart(const TexturePage& page, const PixelRect& rect);
  void Aim(TexturePage& target);
  void CopyWindow(TexturePage& screen, int width, int height);
  void Send(std::span<const DeviceVertex> vertices, std::span<const Batch> batches);
  void Cut(const TexturePage& target, const PixelRect& clip);

  SDL_Window* window;
  SDL_GLContext context;
  // Set by Aim when it aims at the window and read by Cut, so Cut has to come after it.
  int windowWidth = 0, windowHeight = 0;
  std::vector<uint16_t> indices;  // of all batches, one behind the other
  std::vector<uint32_t> part;     // of a page, on its way
  Program flat, solid;
  bool hasCopied = false;
};

GlCanvasRenderer::Program GlCanvasRenderer::Build(const char* defines) {
  Program program{gl.CreateProgram(), 0};
  auto add = [&](GLenum kind, const char* text) {
    GLuint shader = gl.CreateShader(kind);
    // Two strings, read as one text: the defines must stand before the shader's own lines to have
    // an effect.
    const char* parts[2] = {defines, text};
    gl.ShaderSource(shader, 2, parts, nullptr);
    gl.CompileShader(shader);
    gl.AttachShader(program.id, shader);
  };
  add(GL_VERTEX_SHADER, kVertexShader);
  add(GL_FRAGMENT_SHADER, kFragmentShader);
  // Counts only when set before linking; the numbers are those of the VertexAttribPointer calls in
  // Start.
  gl.BindAttribLocation(program.id, 0, "position");
  gl.BindAttribLocation(program.id, 1, "place");
  gl.BindAttribLocation(program.id, 2, "tint");
  gl.LinkProgram(program.id);
  GLint isLinked = 0;
  gl.GetProgramiv(program.id, GL_LINK_STATUS, &isLinked);
  // An id of 0 tells Start, and through it Create, that the driver couldn't build the program.
  if (!isLinked) return {};
  program.scale = gl.GetUniformLocation(program.id, "scale");
  return program;
}

bool GlCanvasRenderer::Start() {
  flat = Build("");
  solid = Build("#define SOLID\n");
  // Their names needn't be kept: both stay bound, and Fill writes into whichever buffer is bound.
  GLuint buffers[2];
  gl.GenBuffers(2, buffers);
  gl.BindBuffer(GL_ARRAY_BUFFER, buffers[0]);
  gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
  for (GLuint i = 0; i < 3; ++i) gl.EnableVertexAttribArray(i);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr GLsizei kStride = sizeof(DeviceVertex);
  // Each pointer takes hold of the array buffer bound at this moment, so the binding comes first.
  gl.VertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, kStride, at(offsetof(DeviceVertex, x)));
  gl.VertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, kStride, at(offsetof(DeviceVertex, u)));
  gl.VertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(DeviceVertex, color)));
  // Expects colours that are already multiplied by their opacity.
  gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  gl.DepthFunc(GL_LEQUAL);
  gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
  gl.PixelStorei(GL_PACK_ALIGNMENT, 1);
  return flat.id && solid.id;
}

void GlCanvasRenderer::UploadPart(const TexturePage& page, const PixelRect& rect) {
  const uint32_t* from = &page.pixels[static_cast<size_t>(rect.y) * page.width + rect.x];
  if (rect.width < page.width) {
    // Its rows one behind the other: the driver would read the whole rows of the page.
    part.resize(static_cast<size_t>(rect.width) * rect.height);
    for (int row = 0; row < rect.height; ++row) {
      std::copy_n(from + static_cast<size_t>(row) * page.width, rect.width,
                  &part[static_cast<size_t>(row) * rect.width]);
    }
    from = part.data();
  }
  gl.TexSubImage2D(GL_TEXTURE_2D, 0, rect.x, rect.y, rect.width, rect.height, GL_RGBA, GL_UNSIGNED_BYTE,
                   from);
}

GlPage& GlCanvasRenderer::Bind(TexturePage& page) {
  auto* device = dynamic_cast<GlPage*>(page.device.get());
  bool isNew = !device || device->context != contextNumber, isLost = device && isNew;
  if (isNew) {
    // A lost GlPage is destroyed here without a call to the driver, since its context number no
    // longer matches.
    page.device = std::make_unique<GlPage>();
    device = static_cast<GlPage*>(page.device.get());
    gl.GenTextures(1, &device->texture);
  }
  gl.BindTexture(GL_TEXTURE_2D, device->texture);
  if (isNew) {
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
      gl.TexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    }
    // The filter a texture starts with needs mipmaps; as none are made here, the texture would
    // count as incomplete.
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
      gl.TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    }
    gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, page.width, page.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // Everything in use is sent again, in place of the shorter list of changes; a page with
    // nothing in use gets an empty list.
    if (isLost) page.changed.assign(page.used.IsEmpty() ? 0 : 1, page.used);
  }
  return *device;
}

// The page's texture, with all that has changed in memory.
GlPage& GlCanvasRenderer::Upload(TexturePage& page) {
  GlPage& device = Bind(page);
  for (const PixelRect& rect : page.changed) UploadPart(page, rect);
  page.changed.clear();
  return device;
}

// Sends about 131072 pixels a call, so a large page can go up bit by bit. A rest 1024 wide goes
// 128 rows at a time: 300 rows take three calls, with 128, 128 and 44. At least one row goes each
// time, however wide, or the rest would never shrink. False means that nothing was waiting.
bool GlCanvasRenderer::Prepare(TexturePage& page) {
  constexpr int kPixels = 1 << 17;
  if (page.changed.empty()) return false;
  Bind(page);
  // Taken after Bind, which may have replaced the list.
  PixelRect& rest = page.changed.back();
  const int rows = std::clamp(kPixels / std::max(rest.width, 1), 1, std::max(rest.height, 1));
  UploadPart(page, {rest.x, rest.y, rest.width, rows});
  rest.y += rows;
  rest.height -= rows;
  if (rest.IsEmpty()) page.changed.pop_back();
  return true;
}

bool IsWindow(const TexturePage& page) {
  return &page == Display::Screen().get();
}

// Sends what follows into a page, or straight into the window.
void GlCanvasRenderer::Aim(TexturePage& target) {
  if (IsWindow(target)) {
    // While the window changes its size, the picture is stretched until the screen's page has followed.
    gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
    SDL_GL_GetDrawableSize(window, &windowWidth, &windowHeight);
    gl.Viewport(0, 0, windowWidth, windowHeight);
    return;
  }
  // Changes from memory go in first, or a later upload would cover what is drawn now.
  GlPage& device = Upload(target);
  if (!device.frame) {
    gl.GenFramebuffers(1, &device.frame);
    gl.BindFramebuffer(GL_FRAMEBUFFER, device.frame);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, device.texture, 0);
    gl.GenRenderbuffers(1, &device.depth);
    gl.BindRenderbuffer(GL_RENDERBUFFER, device.depth);
    constexpr GLenum kDepth24 = 0x81A6;
    // Desktop drivers have 24 bits without naming the first extension; the lack of the second is
    // taken as the sign of one. The others get 16 bits.
    bool hasDepth24 =
        SDL_GL_ExtensionSupported("GL_OES_depth24") || !SDL_GL_ExtensionSupported("GL_OES_rgb8_rgba8");
    gl.RenderbufferStorage(GL_RENDERBUFFER, hasDepth24 ? kDepth24 : GL_DEPTH_COMPONENT16, target.width,
                           target.height);
    gl.FramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, device.depth);
  }
  gl.BindFramebuffer(GL_FRAMEBUFFER, device.frame);
  gl.Viewport(0, 0, target.width, target.height);
}

// What the window shows as a texture; its rows run from the bottom.
void GlCanvasRenderer::CopyWindow(TexturePage& screen, int width, int height) {
  // Leaves the page's texture bound, which is where the copy goes; framebuffer 0 then makes the
  // window its source.
  Upload(screen);
  gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
  gl.CopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
}

void GlCanvasRenderer::Clear(TexturePage& target, uint32_t color) {
  Aim(target);
  // Clearing obeys the scissor and the depth mask, and an earlier Draw may have left both
  // restricted.
  gl.Disable(GL_SCISSOR_TEST);
  gl.DepthMask(GL_TRUE);
  // The lowest byte is red: 0xFF0000FF gives a red of 1 and an opacity of 1.
  auto channel = [color](int shift) { return static_cast<float>(color >> shift & 255) / 255; };
  gl.ClearColor(channel(0), channel(8), channel(16), channel(24));
  gl.Clear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void GlCanvasRenderer::ClearDepth(TexturePage& target) {
  Aim(target);
  gl.Disable(GL_SCISSOR_TEST);
  gl.DepthMask(GL_TRUE);
  gl.Clear(GL_DEPTH_BUFFER_BIT);
}

// In fresh memory, as the driver may still be drawing from what was sent before. It has that ready as long as
// the size stays the same, so there are few sizes.
template<class T>
void Fill(GLenum buffer, std::span<const T> values) {
  constexpr size_t kLeast = 64 * 1024;
  // 70000 bytes get room for 131072; 5000 bytes, or none, get 65536.
  const size_t room = std::max(std::bit_ceil(values.size_bytes()), kLeast);
  gl.BufferData(buffer, static_cast<GLsizeiptr>(room), nullptr, GL_STREAM_DRAW);
  gl.BufferSubData(buffer, 0, static_cast<GLsizeiptr>(values.size_bytes()), values.data());
}

void GlCanvasRenderer::Send(std::span<const DeviceVertex> vertices, std::span<const Batch> batches) {
  // The indices of every batch count into the same vertices and have 16 bits, so one Draw reaches
  // no more than 65536 of them.
  indices.clear();
  for (const Batch& batch : batches) {
    indices.insert(indices.end(), batch.indices.begin(), batch.indices.end());
  }
  Fill(GL_ARRAY_BUFFER, vertices);
  Fill(GL_ELEMENT_ARRAY_BUFFER, std::span<const uint16_t>(indices));
}

// A page's first row is its uppermost, for pictures and targets alike; the window's is its lowest.
void GlCanvasRenderer::Cut(const TexturePage& target, const PixelRect& clip) {
  if (!IsWindow(target)) return gl.Scissor(clip.x, clip.y, clip.width, clip.height);
  auto column = [&](int x) { return x * windowWidth / target.width; };
  // With a page 600 high and a window 1200 high, a clip from row 100 to row 150 becomes 900 to
  // 1000, counted from the bottom.
  auto row = [&](int y) { return (target.height - y) * windowHeight / target.height; };
  // The size is the difference of two scaled edges, so neighbouring clips meet without a gap
  // however they are rounded.
  gl.Scissor(column(clip.x), row(clip.Bottom()), column(clip.Right()) - column(clip.x),
             row(clip.y) - row(clip.Bottom()));
}

void GlCanvasRenderer::Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
                            std::span<const Batch> batches) {
  // Comes before anything is drawn, so a batch sees the window as it was, and before Aim, because
  // the copy binds framebuffer 0.
  for (const Batch& batch : batches) {
    if (IsWindow(*batch.page)) CopyWindow(*batch.page, batch.page->width, batch.page->height);
  }
  Aim(target);
  gl.Enable(GL_BLEND);
  gl.Enable(GL_SCISSOR_TEST);
  Send(vertices, batches);
  size_t next = 0;
  for (const Batch& batch : batches) {
    // Moves on before a batch can be skipped: with 6 and 12 indices the second starts at 6 even
    // when the first has an empty clip.
    const size_t first = std::exchange(next, next + batch.indices.size());
    if (batch.clip.IsEmpty()) continue;
    Upload(*batch.page);
    const Program& program = batch.depth == Depth::None ? flat : solid;
    gl.UseProgram(program.id);
    gl.Uniform3f(program.scale, 2.0f / target.width, 2.0f / target.height, IsWindow(target) ? -1 : 1);
    (batch.depth == Depth::None ? gl.Disable : gl.Enable)(GL_DEPTH_TEST);
    // Only Depth::Write leaves its depth behind; other batches with the test on can be hidden by
    // nearer ones but hide nothing themselves.
    gl.DepthMask(batch.depth == Depth::Write);
    Cut(target, batch.clip);
    gl.DrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indices.size()), GL_UNSIGNED_SHORT,
                    reinterpret_cast<const void*>(first * sizeof(uint16_t)));
  }
}

void GlCanvasRenderer::Read(TexturePage& page) {
  // For a page other than the window this also uploads what still waits in memory, which the read
  // would otherwise overwrite with older pixels.
  Aim(page);
  gl.ReadPixels(0, 0, page.width, page.height, GL_RGBA, GL_UNSIGNED_BYTE, page.pixels.data());
  if (!IsWindow(page)) return;
  for (int top = 0, low = page.height - 1; top < low; ++top, --low) {
    auto row = page.pixels.begin() + static_cast<ptrdiff_t>(top) * page.width;
    std::swap_ranges(row, row + page.width, page.pixels.begin() + static_cast<ptrdiff_t>(low) * page.width);
  }
}

void GlCanvasRenderer::Present(TexturePage& screen) {
  SDL_GL_SwapWindow(window);
  // At its first copy the driver makes ready what it copies with, which takes longer than some frames. The
  // first window over the city would wait for it; nothing moves yet in the loading picture.
  constexpr int kPiece = 16;
  // Once for each context, as Reset takes the mark back. Draw copies the window again before a
  // batch uses it, so nothing depends on this small piece.
  if (!std::exchange(hasCopied, true)) CopyWindow(screen, kPiece, kPiece);
}

}  // namespace

void GlRenderer::SetWindowAttributes(int samples) {
#if defined(__ANDROID__) || defined(__IPHONEOS__)
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
#else
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
#endif
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
}

bool GlRenderer::IsProcessor() {
  // Goes through the functions that Create loads, so it can be asked only after that. Without a
  // name the answer is false.
  const auto* name = reinterpret_cast<const char*>(gl.GetString(GL_RENDERER));
  constexpr std::string_view kNames[] = {"llvmpipe",    "softpipe",    "swrast",      "Software",
                                         "SwiftShader", "GDI Generic", "Basic Render"};
  return name && std::ranges::any_of(kNames, [name](std::string_view known) {
           return std::string_view(name).find(known) != std::string_view::npos;
         });
}

std::unique_ptr<Renderer> GlRenderer::Create(SDL_Window* window) {
  // SDL also makes the new context current, which Load and Start depend on.
  SDL_GLContext context = SDL_GL_CreateContext(window);
  if (!context) {
    Log::Info("no graphics driver, so the processor draws: ", SDL_GetError());
    return nullptr;
  }
  ++contextNumber;
  auto renderer = std::make_unique<GlCanvasRenderer>(window, context);
  // Load goes first, as Start calls through its pointers. When either fails, the renderer's
  // destructor deletes the context.
  if (!gl.Load() || !renderer->Start()) {
    Log::Info("the graphics driver is too old, so the processor draws");
    return nullptr;
  }
  SDL_GL_SetSwapInterval(1);
  return renderer;
}
