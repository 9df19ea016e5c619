/*
 * Makes settings objects from JSON files, giving null where there is no file and one shared object
 * for a class and its registered base.
 */
#include "Settings.h"

#include "ContentReader.h"
#include "engine/World.h"

namespace engine {

std::shared_ptr<Object> ReadSettings(World& world, const std::type_info& type, const std::string& name,
                                     const std::string& folder) {
  // Without a colon, npos + 1 wraps to 0 and the prefix is empty; "lobby:day" becomes
  // "lobby:settings/day.json".
  const size_t path = name.find(':') + 1;
  const std::string file = name.substr(0, path) + folder + name.substr(path) + ".json";
  const auto text = world.assets.Read(file);
  if (!text) return nullptr;
  const auto made = ContentReader(world, file, *text).ReadSettings(type);
  // typeid tells the class actually made only when given a reference to the object.
  const Object& object = *made;
  const std::type_info& own = typeid(object);
  if (own == type || !IsAsset(own)) return made;
  // One object, by whichever of its classes it is asked for.
  return {std::shared_ptr<void>(), world.assets.Find(own, name).Get()};
}

}  // namespace engine
