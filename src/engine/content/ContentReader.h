#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "ContentValue.h"
#include "engine/SceneObject.h"

namespace engine {

// Makes what a content file says: a scene, a template or a settings resource. All values are set by the
// descriptions of their classes; content/README.md tells how they are written. An error names the file, the
// line, the object and the field.
class ContentReader {
 public:
  // The file's full name, "lobby:scenes/lobby.json", and what it says. What it names is looked for in the
  // bundle first ("lobby:"), and then in the app.
  ContentReader(World& world, std::string file, std::string_view text, std::string bundle);
  ContentReader(World& world, const std::string& file, std::string_view text)
      : ContentReader(world, file, text, file.substr(0, file.find(':') + 1)) {}
  ~ContentReader();
  static bool IsReading(const std::string& file);

  // The object stands among the templates while it is filled, so that nothing wakes before all is there.
  void ReadScene(SceneObject& scene);
  SceneObject& ReadTemplate(SceneObject& parent);
  std::shared_ptr<Object> ReadSettings(const std::type_info& type);

 private:
  struct Place {
    const SceneObject* object = nullptr;
    std::string_view component;
    std::vector<const ContentValue*> values;  // from the object or component down
  };
  struct Unfilled {
    Component* component;
    const ContentValue* value;
  };
  struct Key;
  static const std::vector<Key> keys;

  // First all objects and components, then the values, whose links may lead to any of them.
  SceneObject& MakeObject(SceneObject& parent, const ContentValue& value);
  void Build(SceneObject& object, const ContentValue& value);
  [[noreturn]] static void FailOnKey(std::string_view name);
  void MakeChildren(SceneObject& object, const ContentValue& value);
  void Override(SceneObject& object, const ContentValue& value);
  void MakeComponents(SceneObject& object, const ContentValue& value);
  void MakeComponent(SceneObject& object, const TypeInfo& type, size_t index, const ContentValue& value);
  void FillComponents();
  void FillComponent(Component& component, const ContentValue& value);

  template <class T>
  T Read(T value, const ContentValue& changes) {
    Read(TypeOf<T>(), &value, changes);
    return value;
  }
  void Read(const TypeInfo& type, void* to, const ContentValue& value);
  void ReadScalar(const TypeInfo& type, void* to, const ContentValue& value);
  void ReadLink(const TypeInfo& type, void* link, const ContentValue& value);
  void ReadList(const TypeInfo& type, void* list, const ContentValue& value);
  void ReadMap(const TypeInfo& type, void* map, const ContentValue& value);
  void ReadRecord(const TypeInfo& type, void* record, const ContentValue& value);
  void ReadMember(const TypeInfo& type, void* record, const ContentValue& value);

  Object* FindAsset(const std::type_info& type, const std::string& name);
  SceneObject& FindObject(const SceneObject& from, std::string_view path);

  void TellPlace(const std::function<void()>& call) const;
  std::string PlaceName() const;

  World& _world;
  const std::string _file, _bundle;
  ContentValue _content;
  SceneObject* _root = nullptr;  // none in settings
  Place _place;
  std::vector<Unfilled> _unfilled;
  std::unordered_map<std::string_view, std::vector<SceneObject*>>
      _objects;  // by the last part of their names
};

}  // namespace engine
