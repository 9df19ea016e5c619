#include "Wireframe.h"

#include <algorithm>
#include <cctype>
#include <vector>

#include "WireframeHints.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ClipArea.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/TouchItem.h"

namespace engine {

namespace {

constexpr Vector2 view{16, 9};  // that a camera surely shows
constexpr float gap = 0.15f;
constexpr float lineHeight = 0.45f;
constexpr Color paper[] = {
    {0.16f, 0.2f, 0.28f, 1}, {0.23f, 0.28f, 0.38f, 1}, {0.3f, 0.36f, 0.48f, 1}};  // by depth
constexpr Color buttonColor{0.2f, 0.5f, 0.75f, 1};

// An object on the page and the room it takes around its origin.
struct Block {
  SceneObject* object;
  Vector2 size;
};
using Blocks = std::vector<Block>;

// "closeButton" and "OnCloseClick" are about the same.
std::string Core(std::string_view name) {
  std::string core;
  for (const char letter : name) core += char(std::tolower(static_cast<unsigned char>(letter)));
  if (core.starts_with("on")) core.erase(0, 2);
  for (const std::string_view end : {"clicked", "click", "pressed", "press", "button", "btn"})
    if (core.ends_with(end)) core.resize(core.size() - end.size());
  return core;
}
// "ShowNextPage" and "OnCloseClick" as a player would read them: "Show next page", "Close".
std::string Words(std::string_view name) {
  if (name.size() > 2 && name.starts_with("On")) name.remove_prefix(2);
  if (name.size() > 5 && name.ends_with("Click")) name.remove_suffix(5);
  std::string words;
  for (const char letter : name) {
    const bool isCapital = std::isupper(static_cast<unsigned char>(letter));
    if (isCapital && !words.empty()) words += ' ';
    words += words.empty() ? letter : char(std::tolower(static_cast<unsigned char>(letter)));
  }
  return words;
}
bool IsButton(std::string_view name) {
  return name.ends_with("Button") || name.ends_with("button") || name.ends_with("Btn");
}
bool IsModel(std::string_view name) {
  return name.ends_with("emplate") || name.ends_with("refab") || name.ends_with("odel");
}

// Lets blocks follow each other, downwards or to the right, and begins another line where the room ends. All
// blocks together end up around the origin.
Vector2 Arrange(const Blocks& blocks, bool downwards, float room) {
  float Vector2::*const along = downwards ? &Vector2::y : &Vector2::x;
  float Vector2::*const across = downwards ? &Vector2::x : &Vector2::y;
  std::vector<Vector2> centers(blocks.size());
  Vector2 at, all;
  float breadth = 0;
  size_t first = 0;  // of the line
  const auto endLine = [&](size_t end) {
    for (; first < end; ++first) centers[first].*across = at.*across + breadth / 2;
    all.*across = at.*across + breadth;
    at.*across += std::exchange(breadth, 0) + gap;
    at.*along = 0;
  };
  for (size_t i = 0; i < blocks.size(); ++i) {
    const Vector2& size = blocks[i].size;
    if (at.*along > 0 && at.*along + size.*along > room) endLine(i);
    centers[i].*along = at.*along + size.*along / 2;
    all.*along = std::max(all.*along, at.*along + size.*along);
    breadth = std::max(breadth, size.*across);
    at.*along += size.*along + gap;
  }
  endLine(blocks.size());
  for (size_t i = 0; i < blocks.size(); ++i) {
    const Vector2 place = centers[i] - all / 2;
    blocks[i].object->transform.SetPosition(Vector3(place.x, -place.y, -0.1f));
  }
  return all;
}

// A component's own objects while they are made.
struct Page {
  const TypeInfo& type;
  SceneObject& object;
  size_t place;  // among its like in a list
  Blocks blocks = {};
  std::vector<std::string_view> operations = {};  // that have a button already
};

class Builder {
 public:
  Builder(World& world, const std::map<std::string, int>& counts) : _counts(counts) {
    if (const auto hints = world.assets.Find<WireframeHints>("Wireframe")) _hints = hints.Get();
  }

  Component& Build(const TypeInfo& type, SceneObject& object, const std::string& name, Vector2& size) {
    for (const auto& companion : Find(_hints->companions, type.name))
      for (const auto* found : FindTypesNamed(companion)) object.Add(*found);
    if (&type == &TypeOf<ScrollArea>()) object.Add<TouchItem>();  // the area looks for one when it is created
    Component& built = object.Add(type, [&](Component& component) {
      _building.push_back(&type);
      Page page{type, object, _place};
      Fill(type, dynamic_cast<void*>(&component), type.name, page);
      JoinList(page);
      size = LayOut(page);
      _building.pop_back();
    });
    Dress(object, name, size);
    return built;
  }

 private:
  // By a name with its namespace and class or without.
  template <class Value>
  static Value Find(const std::map<std::string, Value>& table, const std::string& name, Value fallback = {}) {
    for (const auto& key : {name, std::string(ShortName(name)), name.substr(name.rfind('.') + 1)})
      if (const auto found = table.find(key); found != table.end()) return found->second;
    return fallback;
  }

  void Fill(const TypeInfo& type, void* value, const std::string& member, Page& page) {
    if (!type.MayLink()) return;
    if (type.kind == TypeInfo::Kind::Link) {
      FillLink(type, value, member, page);
    } else if (type.kind == TypeInfo::Kind::Record) {
      for (const auto& field : type.fields)
        Fill(field.type(), field.of(value), member + "." + std::string(field.name), page);
    } else if (type.kind == TypeInfo::Kind::List) {
      const int count = Find(_counts, member, Find(_hints->counts, member, 1));
      const size_t before = _place;
      for (_place = 0; int(_place) < count; ++_place)
        type.add(value, "", [&](void* item) { Fill(type.element(), item, member, page); });
      _place = before;
    }
  }

  void FillLink(const TypeInfo& type, void* link, const std::string& member, Page& page) {
    const std::string name = member.substr(member.rfind('.') + 1);
    if (*type.target == typeid(SceneObject)) {
      type.lead(link, &MakeBox(name, page));
      return;
    }
    if (*type.target == typeid(Animator)) {
      type.lead(link, &AddAnimator(page.object, Find(_hints->animators, member)));
      return;
    }
    const TypeInfo* target = FindType(*type.target);
    for (const auto* found : FindTypesNamed(Find(_hints->classes, detail::NameOfClass(*type.target))))
      target = found;
    // A camera looks at more than this, and a picture there is none.
    if (!target || !target->make || IsAsset(*type.target) || *type.target == typeid(Camera)) return;
    if (std::ranges::count(_building, target)) return;
    SceneObject& place = page.object.AddChild(name);
    Vector2 size;
    type.lead(link, &Build(*target, place, name, size));
    Add(place, size, page);
  }

  // The button calls the operations of the object that it stands on.
  static Animator& AddAnimator(SceneObject& object, const std::string& states) {
    return object.Add<Animator>(
        [&](Animator& animator) { animator.states = object.GetWorld().assets.Find<AnimatorStates>(states); });
  }

  // An object that the game shows and hides. What sounds like a button has one inside.
  SceneObject& MakeBox(const std::string& name, Page& page) {
    SceneObject& box = page.object.AddChild(name);
    Page inside{page.type, box, _place};
    if (IsButton(name))
      for (const auto& operation : page.type.operations)
        if (Core(operation.name) == Core(name)) {
          page.operations.push_back(operation.name);
          inside.blocks.push_back(MakeButton(std::string(operation.name), _place, page.object, box));
        }
    Vector2 size = Arrange(inside.blocks, true, view.y);
    Dress(box, name, size);
    Add(box, size, page);
    return box;
  }

  static void Add(SceneObject& object, Vector2 size, Page& page) {
    page.blocks.push_back({&object, size});
    if (IsModel(object.name)) object.SetActive(false);
  }

  // An operation that takes an argument gets the place of its object in a list.
  Block MakeButton(const std::string& operation, size_t place, SceneObject& called,
                   SceneObject& parent) const {
    SceneObject& button = parent.AddChild(operation);
    button.Add<TouchItem>([&](TouchItem& item) {
      item.calls = {{&called, operation, std::to_string(place)}};
    });
    Vector2 size;
    Dress(button, Words(operation), size);
    return {&button, size};
  }

  // Copies of a model come into a grid, and that is seen through a scroll area.
  static void JoinList(Page& page) {
    const auto find = [&](const auto& isWanted) {
      const auto found =
          std::ranges::find_if(page.blocks, [&](const Block& block) { return isWanted(*block.object); });
      return found == page.blocks.end() ? nullptr : &*found;
    };
    const Block* const model = find([](const SceneObject& object) { return IsModel(object.name); });
    const Block* const rows = find([](const SceneObject& object) { return bool(object.Get<Grid>()); });
    Block* const list = find([](const SceneObject& object) { return bool(object.Get<ScrollArea>()); });
    const Vector2 cell = (model ? model->size : Vector2{3, 1}) + Vector2{gap, gap};
    if (rows) {
      Grid& grid = *rows->object->Get<Grid>();
      grid.cellWidth = cell.x;
      grid.cellHeight = cell.y;
      grid.columns = 1;
    }
    if (!list) return;
    ScrollArea& area = *list->object->Get<ScrollArea>();
    list->size = {std::max(cell.x, list->size.x), std::max(4.f, cell.y)};
    area.visibleLength = list->size.y;
    for (SceneObject* content : list->object->Children()) content->transform.SetPosition({0, 0, -0.1f});
    list->object->Add<ClipArea>([&](ClipArea& clip) { clip.size = list->size; });
    list->object->Add<BoxCollider>([&](BoxCollider& touched) { touched.size = list->size; });
    list->object->Get<SpriteRenderer>()->size = list->size;
    if (!rows || !area.content) return;
    rows->object->SetParent(*area.content);
    rows->object->transform.SetPosition({0, (list->size.y - cell.y) / 2, -0.1f});
    page.blocks.erase(page.blocks.begin() + (rows - page.blocks.data()));
  }

  // The blocks, and below them the buttons that have no place yet.
  Vector2 LayOut(Page& page) const {
    Blocks buttons;
    const bool isControl = _building.size() > 1 && page.type.name.starts_with("engine::");
    for (const auto& operation : page.type.operations)
      if (!isControl && !std::ranges::count(page.operations, operation.name) &&
          !std::ranges::count(_hints->hidden, operation.name))
        buttons.push_back(MakeButton(std::string(operation.name), page.place, page.object, page.object));
    Vector2 upper;
    for (float room = view.y - 2; room < 100; room *= 1.3f) {
      upper = Arrange(page.blocks, true, room);
      // Many short columns would be shown too small.
      if (upper.x * view.y <= upper.y * view.x) break;
    }
    const Vector2 lower = Arrange(buttons, false, std::max(upper.x, view.x / 2));
    const float between = upper.y > 0 && lower.y > 0 ? gap : 0;
    for (const auto& block : page.blocks) block.object->transform.Move({0, (lower.y + between) / 2});
    for (const auto& block : buttons) block.object->transform.Move({0, -(upper.y + between) / 2});
    return {std::max(upper.x, lower.x), upper.y + between + lower.y};
  }

  // Gives an object a look around what it holds: its name when that is nothing.
  void Dress(SceneObject& object, const std::string& name, Vector2& size) const {
    const bool isLabel = bool(object.Get<TextMesh>());
    if (isLabel || size == Vector2()) {
      if (!isLabel) object.Add<TextMesh>([](TextMesh& text) { text.sortingOrder = 1; });
      TextMesh& text = *object.Get<TextMesh>();
      text.size = lineHeight;
      text.SetText(name);
      size = {std::max(text.LocalBounds().Size().x, isLabel ? 3.f : 1.f), lineHeight};
    }
    if (isLabel) return;
    size = size + Vector2{gap, gap} * 2;
    const bool isTouched = bool(object.Get<TouchItem>());
    if (!object.Get<SpriteRenderer>()) object.Add<SpriteRenderer>();
    object.Get<SpriteRenderer>()->size = size;
    object.Get<SpriteRenderer>()->color =
        isTouched ? buttonColor : paper[std::min(_building.size(), std::size(paper) - 1)];
    if (isTouched) object.Add<BoxCollider>([&](BoxCollider& area) { area.size = size; });
  }

  const std::map<std::string, int>& _counts;
  const WireframeHints _none;
  const WireframeHints* _hints = &_none;
  size_t _place = 0;                       // in the innermost list that is being filled
  std::vector<const TypeInfo*> _building;  // a class that links to its own kind doesn't go on for ever
};

}  // namespace

Component& MakeWireframe(const TypeInfo& type, SceneObject& object,
                         const std::map<std::string, int>& counts) {
  Vector2 size;
  Component& made = Builder(object.GetWorld(), counts).Build(type, object, object.name, size);
  const float scale = std::min({view.x / size.x, view.y / size.y, 1.f});
  for (SceneObject* child : object.Children()) {
    child->transform.SetPosition(child->transform.Position() * scale);
    child->transform.SetScale(scale);
  }
  if (const auto page = object.Get<SpriteRenderer>()) page->size = size * scale;
  return made;
}

}  // namespace engine
