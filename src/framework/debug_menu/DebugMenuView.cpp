/*
 * Shows the testers' menu with ImGui and passes presses on to DebugMenuWindow. In each frame with
 * an open menu, OnUpdate feeds in the touches, lays out the rows and the close button, renders,
 * and then carries out what was pressed. Draw later turns the rendered triangles into shapes on
 * the canvas. The ImGui context is made at the first opening and kept until the view goes; each
 * entry point makes it current before using ImGui.
 */
#include "DebugMenuView.h"

#include <imgui.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "DebugMenuWindow.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Canvas.h"
#include "engine/touch/Touches.h"

namespace framework {

using engine::Touches;

// The menu stands where no other camera looks.
void DebugMenuView::AddTo(DebugMenuWindow& menu) {
  constexpr float aside = -100000;
  engine::SceneObject& object = menu.Owner().AddChild("DebugMenuView");
  object.transform.SetWorldPosition({0, 0, aside});
  object.layer = menu.GetWorld().Layer("DebugMenu");
  object.Add<engine::Camera>([&](engine::Camera& camera) {
    camera.depth = 1000;
    // One bit per layer, so layer 5 gives 32. The 64-bit one is needed for layers above 31, where
    // shifting an int would overflow.
    camera.layers = uint64_t(1) << object.layer;
  });
  object.Add<DebugMenuView>([&](DebugMenuView& view) { view._menu = &menu; });
}

DebugMenuView::~DebugMenuView() {
  // Without the check, a null pointer would make ImGui destroy whichever context is current.
  if (_context) ImGui::DestroyContext(_context);
}

float DebugMenuView::Smallest() const { return std::min(GetWorld().screen.x, GetWorld().screen.y); }

void DebugMenuView::Open() {
  constexpr auto fontFile = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
  _context = ImGui::CreateContext();
  ImGui::SetCurrentContext(_context);
  ImGuiIO& io = ImGui::GetIO();
  // Stops ImGui from saving window positions in a file and reading them back.
  io.IniFilename = nullptr;
  // Whole pixels, 5% of the shorter side: 54 on a screen of 1080 by 1920. The size stays as it was
  // at the first opening.
  const float size = std::floor(Smallest() * 0.05f);
  if (std::filesystem::exists(fontFile)) {
    // The Cyrillic ranges include the Latin letters; characters outside them are drawn as a
    // fallback glyph.
    io.Fonts->AddFontFromFileTTF(fontFile, size, nullptr, io.Fonts->GetGlyphRangesCyrillic());
  } else {
    ImFontConfig config;
    config.SizePixels = size;
    io.Fonts->AddFontDefault(&config);
  }
  unsigned char* pixels = nullptr;
  int width = 0, height = 0;
  // Builds the glyph picture, so the font has to be added before this, and ImGui needs it built
  // before the first NewFrame.
  io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
  const auto* first = reinterpret_cast<const uint32_t*>(pixels);
  _font = std::make_shared<engine::Texture>(
      width, height, engine::Texture::Pixels(first, first + size_t(width) * size_t(height)));
  // Notches arrive outside OnUpdate, when another context may be current. They add up until the
  // next NewFrame uses them.
  _wheel = Touches::Wheeled().Connect([this](float notches) {
    ImGui::SetCurrentContext(_context);
    ImGui::GetIO().MouseWheel += notches;
  });
}

void DebugMenuView::OnUpdate() {
  if (!_menu->IsOpen()) return;
  if (!_context) Open();
  ImGui::SetCurrentContext(_context);
  // NewFrame works from the size, time and pointer set here, so this has to come before it.
  ReadInput();
  ImGui::NewFrame();
  const auto choice = Layout();
  ImGui::Render();
  engine::Fire(choice);
}

void DebugMenuView::ReadInput() {
  const engine::Vector2 screen = GetWorld().screen;
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {screen.x, screen.y};
  // A fixed step, whatever the real frame took; ImGui demands one above zero.
  io.DeltaTime = 1 / 60.f;
  const auto& fingers = Touches::Fingers();
  // The first finger acts as the mouse. An ended touch counts as released, which is the moment a
  // button reports its press.
  io.MouseDown[0] = !fingers.empty() && fingers.front().phase != engine::Touch::Phase::Ended;
  // Touches count from the bottom and ImGui from the top: on a height of 1920, y = 1900 becomes
  // 20. Without a finger the last position stays.
  if (!fingers.empty()) io.MousePos = {fingers.front().pixel.x, screen.y - fingers.front().pixel.y};
}

std::function<void()> DebugMenuView::Layout() {
  const engine::Vector2 screen = GetWorld().screen;
  const float width = _menu->Width();
  constexpr auto fixed = ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoCollapse;
  ImGui::SetNextWindowPos({0, 0});
  ImGui::SetNextWindowSize({width, screen.y});
  // ImGui takes the window's identity from the part after ###, so it remains one window while the
  // title changes with the category.
  ImGui::Begin((_menu->ActiveMenu().name + "###menu").c_str(), nullptr, fixed);
  // Needs the menu's window to be the current one, and comes before Rows because Row asks whether
  // the list is being scrolled.
  Scroll();
  std::function<void()> choice = Rows();
  ImGui::End();

  ImGui::SetNextWindowPos({width, 0});
  ImGui::Begin("close", nullptr, fixed | ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_AlwaysAutoResize);
  if (ImGui::Button("<<<")) choice = [this] { _menu->Close(); };
  ImGui::End();
  return choice;
}

std::function<void()> DebugMenuView::Rows() {
  const auto& menu = _menu->ActiveMenu();
  if (menu.parent && Row("<< BACK <<", "<<<", {})) return [this] { _menu->GoBack(); };
  for (size_t i = 0; i < menu.subItems.size(); ++i) {
    DebugMenuWindow::Item& item = *menu.subItems[i];
    const std::string caption = item.hotKey.empty() ? item.name : item.name + " (" + item.hotKey + ")";
    // ImGui tells buttons apart by their labels, and several entries may have the same one, as
    // those called "Empty" do.
    ImGui::PushID(int(i));
    const bool isPressed = Row(caption.c_str(), item.IsCategory() ? ">>" : "", item.color);
    ImGui::PopID();
    if (isPressed) return [this, &item] { _menu->Press(item); };
  }
  return nullptr;
}

bool DebugMenuView::Row(const char* caption, const char* mark, const engine::Color& color) {
  const auto shade = [&](ImGuiCol part, float light) {
    ImGui::PushStyleColor(part, {color.r * light, color.g * light, color.b * light, color.a});
  };
  shade(ImGuiCol_Button, 0.35f);
  shade(ImGuiCol_ButtonHovered, 0.45f);
  shade(ImGuiCol_ButtonActive, 0.6f);
  const float width = _menu->Width() * 0.8f;
  const float room = width - 2 * ImGui::GetStyle().FramePadding.x;
  // Shrinks a caption that is too wide: 1000 pixels in a room of 800 give a scale of 0.8. Short
  // ones aren't enlarged, and an empty one doesn't divide by zero. The width is measured at scale
  // 1, hence the reset after the button.
  ImGui::SetWindowFontScale(std::min(1.f, room / std::max(1.f, ImGui::CalcTextSize(caption).x)));
  const bool isPressed = ImGui::Button(caption, {width, Smallest() * 0.14f});
  ImGui::SetWindowFontScale(1);
  ImGui::PopStyleColor(3);
  ImGui::SameLine();
  ImGui::AlignTextToFramePadding();
  ImGui::TextUnformatted(mark);
  // Lifting the finger after a scroll also releases a button, which must not count as a press.
  return isPressed && _scrollActiveCounter == 0;
}

// The list follows the finger.
void DebugMenuView::Scroll() {
  constexpr float MAX_OFFSET_TO_SCROLL = 0.02f;
  constexpr int WAIT_AFTER_SCROLL_FRAMES = 5;
  const engine::Vector2 screen = GetWorld().screen;
  // The countdown waits until no finger is down, then takes five frames to let presses through
  // again.
  if (Touches::Count() == 0 && _scrollActiveCounter > 0) --_scrollActiveCounter;
  for (const engine::Touch& finger : Touches::Fingers()) {
    if (finger.phase != engine::Touch::Phase::Moved || finger.pixel.x > _menu->Width()) continue;
    // Scrolling starts with a move above 2% of the height, 38.4 pixels of 1920. Once it has
    // started, smaller moves count too, so the list doesn't stick.
    if (_scrollActiveCounter == 0 && std::abs(finger.way.y) <= MAX_OFFSET_TO_SCROLL * screen.y) continue;
    _scrollActiveCounter = WAIT_AFTER_SCROLL_FRAMES;
    ImGui::SetScrollY(ImGui::GetScrollY() + finger.way.y);
  }
}

void DebugMenuView::Draw(engine::Canvas& canvas) {
  // ImGui keeps the data of its last frame, so a closed menu would otherwise stay on the screen.
  if (!_context || !_menu->IsOpen()) return;
  ImGui::SetCurrentContext(_context);
  const ImDrawData* data = ImGui::GetDrawData();
  if (!data) return;
  // The camera's middle, where this object stands, tells how large a pixel is drawn.
  const float scale = canvas.GetSpace().origin.y * 2 / GetWorld().screen.y;
  canvas.Enter({{scale, 0}, {0, scale}, {}});
  for (int number = 0; number < data->CmdListsCount; ++number) {
    const ImDrawList* list = data->CmdLists[number];
    // Indices count from the start of the list's vertices. ImGui adds an offset per command only
    // for renderers that announce support for it, which Open doesn't do.
    const auto corner = [&](unsigned index) -> engine::Canvas::Corner {
      const ImDrawVert& vertex = list->VtxBuffer[int(list->IdxBuffer[int(index)])];
      engine::Paint paint;
      paint.r = uint8_t(vertex.col >> IM_COL32_R_SHIFT);
      paint.g = uint8_t(vertex.col >> IM_COL32_G_SHIFT);
      paint.b = uint8_t(vertex.col >> IM_COL32_B_SHIFT);
      paint.a = uint8_t(vertex.col >> IM_COL32_A_SHIFT);
      return {{vertex.pos.x, vertex.pos.y}, paint, {vertex.uv.x, vertex.uv.y}};
    };
    for (const ImDrawCmd& command : list->CmdBuffer) {
      const ImVec4& clip = command.ClipRect;
      // ClipRect holds the left, top, right and bottom edges, not a size.
      canvas.Clip({engine::Vector2{clip.x, clip.y} * scale, engine::Vector2{clip.z, clip.w} * scale});
      const unsigned end = command.IdxOffset + command.ElemCount;
      const auto* corners = list->IdxBuffer.Data;
      for (unsigned i = command.IdxOffset; i < end;) {
        // Most triangles come in pairs that are one rectangle.
        const bool isPair = i + 3 < end && corners[i + 3] == corners[i] && corners[i + 4] == corners[i + 2];
        // Indices 0 1 2 0 2 3 become the rectangle 0 1 2 3, taking its last corner from i + 5. A
        // lone triangle 0 1 2 repeats its last corner and becomes 0 1 2 2.
        canvas.Add(_font.get(), {corner(i), corner(i + 1), corner(i + 2), corner(isPair ? i + 5 : i + 2)});
        i += isPair ? 6 : 3;
      }
    }
  }
}

}  // namespace framework
