/*
 * Turns the text of a content file into scene objects with their components, or into a settings
 * object. Objects are built first, while their components wait in a list together with the values
 * meant for them; these are filled once the whole tree stands. Read then chooses by the kind of
 * the described type and calls itself for what lies inside. Along the way _place follows the value
 * at hand, so that TellPlace can put file, line and field before an error. A stack of open files,
 * shared between readers, stops files that need each other in a circle.
 */
#include "ContentReader.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "engine/Geometry.h"
#include "engine/Spelling.h"
#include "engine/World.h"

namespace engine {

namespace {

using Kind = ContentValue::Kind;

// An error that names its place already: the readers of files that needed that one let it pass.
class ContentError : public std::runtime_error {
  using runtime_error::runtime_error;
};

// The files that are being read, the innermost last.
struct OpenFiles {
  std::vector<std::string> names;
};
const PerWorld<OpenFiles> openFiles;

// The sum starts with a std::string, so literals, views and strings can be mixed. What is thrown
// has no place yet; TellPlace adds it.
template <class... Parts>
[[noreturn]] void Fail(const Parts&... parts) {
  throw std::invalid_argument((std::string() + ... + std::string(parts)));
}

std::string Quote(std::string_view text) { return "\"" + std::string(text) + "\""; }
// Without a separator rfind gives npos, and npos + 1 is 0: the whole name comes back.
std::string_view AfterLast(char separator, std::string_view name) {
  return name.substr(name.rfind(separator) + 1);
}
std::string_view NameOfFile(std::string_view path) {
  const auto name = AfterLast('/', path);
  return name.substr(0, name.rfind('.'));
}

// Classes begin with a capital; what belongs to the object itself doesn't.
bool IsClassName(std::string_view name) {
  // The cast is needed because isupper is undefined for negative values, which a plain char may
  // have.
  return name.contains("::") || (!name.empty() && std::isupper(static_cast<unsigned char>(name.front())));
}

void Expect(Kind kind, const ContentValue& value, std::string_view form) {
  if (value.kind != kind) Fail("Must be written as ", form);
}

const TypeInfo& FindClass(std::string_view name) {
  const auto types = FindTypesNamed(name);
  if (types.empty()) Fail("There is no class ", name, DidYouMean(name, NamesOfTypes()));
  if (types.size() > 1) Fail("Name the namespace too: ", types[0]->name, " or ", types[1]->name);
  return *types.front();
}

// The number of steps up to the nearest object that holds both, and down from there.
std::pair<size_t, size_t> Distance(const SceneObject& from, const SceneObject& to) {
  std::vector<const SceneObject*> above;
  for (const SceneObject* object = &from; object; object = object->Parent()) above.push_back(object);
  size_t down = 0;
  // Has no end of its own, so both objects must lie in one tree. From an object to its child it is
  // {0, 1}, to its parent {1, 0}, to its sibling {1, 1}. Pairs compare the steps up first, so
  // whatever lies below an object is nearer than its siblings.
  for (const SceneObject* object = &to;; object = object->Parent(), ++down)
    if (const auto found = std::ranges::find(above, object); found != above.end())
      return {size_t(found - above.begin()), down};
}

}  // namespace

bool ContentReader::IsReading(const std::string& file) { return std::ranges::count(openFiles->names, file); }

ContentReader::ContentReader(World& world, std::string file, std::string_view text, std::string bundle)
    : _world(world), _file(std::move(file)), _bundle(std::move(bundle)) {
  // Must come before the name is added below, or each file would find itself.
  if (IsReading(_file))
    throw ContentError(_file + " and " + openFiles->names.back() + " can't both need each other");
  try {
    _content = ContentValue::Parse(text);
  } catch (const std::exception& error) {
    throw ContentError(_file + ", " + error.what());
  }
  // Comes last: if the constructor throws, the destructor doesn't run, and a name added earlier
  // would stay on the stack.
  openFiles->names.push_back(_file);
}

// Takes the last name, whichever it is, so readers must end in the reverse order of their making.
ContentReader::~ContentReader() { openFiles->names.pop_back(); }

void ContentReader::ReadScene(SceneObject& scene) {
  TellPlace([&] {
    // Links are looked up from the root down, so it must be set before components are filled.
    _root = &scene;
    for (const auto* name : {"name", "template"})
      if (const auto* member = _content.Find(name)) {
        // Set by hand, as Build hasn't entered this member; the error then tells its line.
        _place = {&scene, "", {&_content, member}};
        Fail("A scene has none: it is named like its file");
      }
    Build(scene, _content);
    FillComponents();
  });
}

SceneObject& ContentReader::ReadTemplate(SceneObject& parent) {
  try {
    TellPlace([&] {
      MakeObject(parent, _content);
      // Must happen before the components are filled, since their links find objects by name.
      if (!_content.Find("name")) _root->name = NameOfFile(_file);
      FillComponents();
    });
  } catch (...) {
    // Takes away the half-made object. There is no root if the failure came before the first
    // object was made.
    if (_root) _root->Destroy();
    throw;
  }
  return *_root;
}

std::shared_ptr<Object> ContentReader::ReadSettings(const std::type_info& type) {
  std::shared_ptr<Object> settings;
  TellPlace([&] {
    _place.values = {&_content};
    Expect(Kind::Record, _content, "{...}");
    const ContentValue* name = _content.Find("class");
    // The file may name its class; otherwise the type that was asked for is made.
    const TypeInfo* info = name ? &FindClass(ToText(name->scalar)) : FindType(type);
    if (!info || !info->make) Fail("Its \"class\" is missing");
    settings = info->make();
    // The cast to void* gives the start of the whole object, whatever its base classes, and the
    // fields are found from there. The class entry is no field and is skipped by its address.
    for (const auto& member : _content.items)
      if (&member != name) ReadMember(*info, dynamic_cast<void*>(settings.get()), member);
  });
  return settings;
}

// What an object has besides its components, in the order in which it is set: children lie on its layer.
struct ContentReader::Key {
  std::string_view name;
  void (*set)(ContentReader& reader, SceneObject& object, const ContentValue& value);
};

// Build follows this order, not that of the file. Overrides come before children, so their paths
// are looked up before the file's own children are added. The template entry does nothing but must
// be here, or Build would refuse the key as unknown.
const std::vector<ContentReader::Key> ContentReader::keys{
    {"template", [](auto&, auto&, auto&) {}},  // the object was made of it
    {"name", [](auto& reader, auto& object, auto& value) { object.name = reader.Read(object.name, value); }},
    {"active", [](auto& reader, auto& object, auto& value) { object.SetActive(reader.Read(true, value)); }},
    {"tag", [](auto& reader, auto& object, auto& value) { object.tag = reader.Read(object.tag, value); }},
    {"layer",
     [](auto& reader, auto& object, auto& value) {
       object.SetLayerOfTree(reader._world.Layer(reader.Read(std::string(), value)));
     }},
    {"position",
     [](auto& reader, auto& object, auto& value) {
       object.transform.SetPosition(reader.Read(object.transform.Position(), value));
     }},
    {"rotation",
     [](auto& reader, auto& object, auto& value) {
       // A single number is an angle; other forms start from the present rotation, so that parts
       // left out keep their values.
       if (value.kind == Kind::Scalar)
         object.transform.SetAngle(reader.Read(0.f, value));
       else
         object.transform.SetRotation(reader.Read(object.transform.Rotation(), value));
     }},
    {"scale",
     [](auto& reader, auto& object, auto& value) {
       if (value.kind == Kind::Scalar)
         object.transform.SetScale(reader.Read(1.f, value));
       else
         object.transform.SetScale(reader.Read(object.transform.Scale(), value));
     }},
    {"overrides", [](auto& reader, auto& object, auto& value) { reader.Override(object, value); }},
    {"children", [](auto& reader, auto& object, auto& value) { reader.MakeChildren(object, value); }},
};

SceneObject& ContentReader::MakeObject(SceneObject& parent, const ContentValue& value) {
  // The object doesn't exist yet, so errors name its parent.
  _place = {&parent, "", {&value}};
  Expect(Kind::Record, value, "{...}");
  if (const auto* model = value.Find("template")) {
    _place.values.push_back(model);
    auto* found = FindAsset(typeid(SceneObject), ToText(model->scalar));
    SceneObject& copy = dynamic_cast<SceneObject&>(*found).Clone(parent);
    // Set before Build, so that a failure there can still be cleaned up, and just once, so that
    // children don't replace it.
    if (!_root) _root = &copy;
    Build(copy, value);
    return copy;
  }
  // Without a name of its own the object is called after the first component in the file, or
  // "Object" if it has none. Build may still change this.
  const auto component = std::ranges::find_if(value.items, IsClassName, &ContentValue::name);
  const auto name = component == value.items.end() ? "Object" : ShortName(component->name);
  SceneObject& made = parent.AddChild(std::string(name));
  if (!_root) _root = &made;
  Build(made, value);
  return made;
}

void ContentReader::Build(SceneObject& object, const ContentValue& value) {
  // Entered anew for each member, because building children or overrides leaves _place at some
  // deeper object.
  const auto enter = [&](const ContentValue& member) { _place = {&object, "", {&value, &member}}; };
  _place = {&object, "", {&value}};
  Expect(Kind::Record, value, "{...}");
  for (const auto& key : keys)
    if (const auto* member = value.Find(key.name)) {
      enter(*member);
      key.set(*this, object, *member);
    }
  // The second pass adds components in the order of the file. Known keys were handled above and
  // are passed over; what is neither a key nor a class fails.
  for (const auto& member : value.items) {
    enter(member);
    if (IsClassName(member.name))
      MakeComponents(object, member);
    else if (!std::ranges::count(keys, member.name, &Key::name))
      FailOnKey(member.name);
  }
}

void ContentReader::FailOnKey(std::string_view name) {
  std::vector<std::string_view> names;
  for (const auto& key : keys) names.push_back(key.name);
  Fail("An object has nothing of this name", DidYouMean(name, names));
}

void ContentReader::MakeChildren(SceneObject& object, const ContentValue& value) {
  Expect(Kind::List, value, "[...]");
  for (const auto& child : value.items) MakeObject(object, child);
}

// Changes what a template's copy has below it, by paths.
void ContentReader::Override(SceneObject& object, const ContentValue& value) {
  Expect(Kind::Record, value, "{\"PATH\": {...}}");
  for (const auto& changes : value.items) {
    SceneObject* found = object.FindByPath(changes.name);
    _place = {&object, "", {&value, &changes}};
    if (!found) Fail("The template has no such object");
    // The full Build, so an override can also add components and children or hold overrides
    // itself.
    Build(*found, changes);
  }
}

void ContentReader::MakeComponents(SceneObject& object, const ContentValue& value) {
  const TypeInfo& type = FindClass(value.name);
  if (value.kind != Kind::List) return MakeComponent(object, type, 0, value);
  // A list stands for several components of one class, matched by their order.
  for (size_t i = 0; i < value.items.size(); ++i) MakeComponent(object, type, i, value.items[i]);
}

// A template's copy may have the component already.
void ContentReader::MakeComponent(SceneObject& object, const TypeInfo& type, size_t index,
                                  const ContentValue& value) {
  // Gathered again for each item, since the one before may have added a component. If a copy has
  // one and the list three, item 0 changes the present one, and items 1 and 2 are added. Derived
  // classes don't count as present.
  std::vector<Component*> present;
  for (Component* component : object.Components())
    if (&component->Type() == &type) present.push_back(component);
  // Keeps a pointer into _content, which therefore must not change until the components are
  // filled.
  _unfilled.push_back({index < present.size() ? present[index] : &object.Add(type), &value});
}

void ContentReader::FillComponents() {
  for (const auto& [component, value] : _unfilled) FillComponent(*component, *value);
}

void ContentReader::FillComponent(Component& component, const ContentValue& value) {
  const TypeInfo& type = component.Type();
  void* const self = dynamic_cast<void*>(&component);
  _place = {&component.Owner(), ShortName(type.name), {&value}};
  if (value.kind == Kind::Scalar) {
    // A plain value is short for the first field of the class.
    if (type.fields.empty()) Fail("It has no values");
    return Read(type.fields.front().type(), type.fields.front().of(self), value);
  }
  Expect(Kind::Record, value, "{...} or as its first value");
  for (const auto& member : value.items)
    if (member.name == "enabled")
      component.SetEnabled(Read(true, member));
    else
      ReadMember(type, self, member);
}

void ContentReader::Read(const TypeInfo& type, void* to, const ContentValue& value) {
  using Reader = void (ContentReader::*)(const TypeInfo&, void*, const ContentValue&);
  // Picked by the number of type.kind, so the order must match that enumeration.
  static constexpr Reader readers[] = {&ContentReader::ReadScalar, &ContentReader::ReadLink,
                                       &ContentReader::ReadList, &ContentReader::ReadMap,
                                       &ContentReader::ReadRecord};
  // Some callers have entered the value already, and an optional hands its own value on to its
  // element. Entered twice, a field would be named twice, as in "position.position".
  const bool isNew = _place.values.back() != &value;
  if (isNew) _place.values.push_back(&value);
  (this->*readers[size_t(type.kind)])(type, to, value);
  // Skipped when a reader throws, on purpose of the message: _place then still leads to the value
  // that failed.
  if (isNew) _place.values.pop_back();
}

void ContentReader::ReadScalar(const TypeInfo& type, void* to, const ContentValue& value) {
  Expect(Kind::Scalar, value, "a plain value");
  if (!type.set(to, value.scalar)) {
    std::string choice;
    for (const auto name : type.names)
      choice += (choice.empty() ? ": it must be one of " : ", ") + std::string(name);
    Fail(Quote(ToText(value.scalar)), " doesn't fit", choice);
  }
  // Reads back what was stored to notice a lost fraction: if 2.5 went into a whole-number field as
  // 2, the two differ and the value is refused.
  const Scalar read = type.get(to);
  if (const auto* number = std::get_if<double>(&value.scalar);
      number && std::holds_alternative<int64_t>(read))
    if (double(std::get<int64_t>(read)) != *number) Fail("Must be a whole number");
}

void ContentReader::ReadLink(const TypeInfo& type, void* link, const ContentValue& value) {
  if (value.kind == Kind::Nothing) {
    type.lead(link, nullptr);
    return;
  }
  const auto* name = std::get_if<std::string>(&value.scalar);
  if (!name) Fail("A link must be written as a name");
  // A link to a scene object is left for below, since it may mean one in this file as well as a
  // template.
  if (*type.target != typeid(SceneObject) && IsAsset(*type.target)) {
    type.lead(link, FindAsset(*type.target, *name));
    return;
  }
  // Settings have no tree to search, so there each such name means a template; elsewhere a colon
  // tells the two apart.
  const bool isTemplate = !_root || name->contains(':');
  auto& object = isTemplate ? dynamic_cast<SceneObject&>(*FindAsset(typeid(SceneObject), *name))
                            : FindObject(*_place.object, *name);
  // Tells whether the target fits the link. The object itself is tried first, then its components
  // in order, and the first that fits is taken.
  if (type.lead(link, &object)) return;
  for (Component* component : object.Components())
    if (type.lead(link, component)) return;
  Fail(Quote(*name), " has no ", ShortName(detail::NameOfClass(*type.target)));
}

void ContentReader::ReadList(const TypeInfo& type, void* list, const ContentValue& value) {
  const auto add = [&](const ContentValue& item) {
    type.add(list, "", [&](void* element) { Read(type.element(), element, item); });
  };
  // The list in the file replaces what a template or a default had put there; it doesn't add to
  // it.
  type.clear(list);
  // An optional is filled like a list of at most one: null leaves it empty, and anything else is
  // the value itself, without brackets.
  if (type.isOptional) {
    if (value.kind != Kind::Nothing) add(value);
    return;
  }
  Expect(Kind::List, value, "[...]");
  for (const auto& item : value.items) add(item);
}

void ContentReader::ReadMap(const TypeInfo& type, void* map, const ContentValue& value) {
  Expect(Kind::Record, value, "{...}");
  type.clear(map);
  for (const auto& item : value.items) {
    // Stays false if add doesn't call back, which is how a key that can't be converted shows.
    bool added = false;
    type.add(map, item.name, [&](void* element) {
      added = true;
      Read(type.element(), element, item);
    });
    if (!added) Fail("The key ", Quote(item.name), " doesn't fit");
  }
}

void ContentReader::ReadRecord(const TypeInfo& type, void* record, const ContentValue& value) {
  if (value.kind == Kind::Scalar && type.set) {
    if (!type.set(record, value.scalar)) Fail(Quote(ToText(value.scalar)), " is no ", ShortName(type.name));
    return;
  }
  if (value.kind == Kind::List) {
    if (value.items.size() > type.fields.size())
      Fail("Has only ", std::to_string(type.fields.size()), " values");
    // Values go to the fields in their described order. A shorter list leaves the rest as they
    // were: two values for three fields don't touch the third.
    for (size_t i = 0; i < value.items.size(); ++i)
      Read(type.fields[i].type(), type.fields[i].of(record), value.items[i]);
    return;
  }
  Expect(Kind::Record, value, "{...} or [...]");
  for (const auto& member : value.items) ReadMember(type, record, member);
}

void ContentReader::ReadMember(const TypeInfo& type, void* record, const ContentValue& value) {
  const auto field = std::ranges::find(type.fields, value.name, &TypeInfo::Field::name);
  if (field != type.fields.end()) return Read(field->type(), field->of(record), value);
  std::vector<std::string_view> names;
  for (const auto& known : type.fields) names.push_back(known.name);
  // Read isn't reached for an unknown field, so it is entered here for the error to tell its line
  // and name.
  _place.values.push_back(&value);
  Fail("There is no such field", DidYouMean(value.name, names));
}

// A name without a bundle is looked for in the one that uses this file first, then in the app.
Object* ContentReader::FindAsset(const std::type_info& type, const std::string& name) {
  const size_t colon = name.find(':');
  Ref<Object> found;
  // A leading colon counts as no bundle and is cut off; without a colon, npos + 1 is 0 and the
  // name stays whole. In the bundle "lobby:", both "door" and ":door" are first looked for as
  // "lobby:door".
  if (colon == std::string::npos || colon == 0)
    found = _world.assets.Find(type, _bundle + name.substr(colon + 1));
  if (!found) found = _world.assets.Find(type, name);
  if (!found) Fail("There is no ", ShortName(detail::NameOfClass(type)), " ", Quote(name));
  return found.Get();
}

// Of several objects that the path may mean the nearest is taken.
SceneObject& ContentReader::FindObject(const SceneObject& from, std::string_view path) {
  if (path == ".") return const_cast<SceneObject&>(from);
  // Built at the first link and then kept. The keys are views into the objects' names, so no
  // object may be renamed or removed while they are in use.
  if (_objects.empty()) {
    const auto add = [&](const auto& self, SceneObject& object) -> void {
      _objects[AfterLast('/', object.name)].push_back(&object);
      for (SceneObject* child : object.Children()) self(self, *child);
    };
    add(add, *_root);
  }
  SceneObject* nearest = nullptr;
  SceneObject* rival = nullptr;
  std::pair<size_t, size_t> least;
  const auto consider = [&](SceneObject* object) {
    if (!object->IsAt(path)) return;
    const auto distance = Distance(from, *object);
    if (nearest && distance > least) return;
    // An equally near object makes the earlier one its rival, and a nearer one clears the rival.
    // So two at {1, 1} are an error unless one at {0, 1} turns up, before or after them.
    rival = nearest && distance == least ? nearest : nullptr;
    nearest = object;
    least = distance;
  };
  // The last part of the path narrows the search; IsAt still checks the whole path.
  if (const auto named = _objects.find(AfterLast('/', path)); named != _objects.end())
    std::ranges::for_each(named->second, consider);
  else  // the path ends with the class of a component
    for (const auto& [name, objects] : _objects) std::ranges::for_each(objects, consider);
  if (rival) Fail(Quote(path), " may be ", nearest->Path(), " or ", rival->Path());
  if (nearest) return *nearest;
  std::vector<std::string_view> names;
  for (const auto& [name, objects] : _objects) names.push_back(name);
  Fail("There is no object ", Quote(path), " here", DidYouMean(path, names));
}

// Whatever fails, _place still tells where.
void ContentReader::TellPlace(const std::function<void()>& call) const {
  // ContentError must be caught first, as it is a std::exception too and would get a second place
  // put before its own.
  try {
    call();
  } catch (const ContentError&) {
    throw;
  } catch (const std::exception& error) {
    throw ContentError(PlaceName() + error.what());
  }
}

std::string ContentReader::PlaceName() const {
  const auto& values = _place.values;
  // The innermost value gives the line, the closest to the mistake.
  std::string name = _file + ", line " + std::to_string(values.back()->line) + ": ";
  if (const auto path = _place.object ? _place.object->Path() : ""; !path.empty()) name += path + ": ";
  std::string field(_place.component);
  // Starts at 1, because the first value is the object or component itself. A value without a name
  // is a list item, and its distance from the start of its parent's items is its index: a
  // component Card, its field colors, the second item and its field x give "Card.colors[1].x".
  // This needs each value to lie directly in the one before.
  for (size_t i = 1; i < values.size(); ++i)
    if (!values[i]->name.empty())
      field += (field.empty() ? "" : ".") + values[i]->name;
    else
      field += "[" + std::to_string(values[i] - values[i - 1]->items.data()) + "]";
  return field.empty() ? name : name + field + ": ";
}

}  // namespace engine
