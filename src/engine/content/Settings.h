#pragma once

#include <memory>
#include <string>

#include "engine/Assets.h"
#include "engine/TypeInfo.h"

// Makes a described class one of settings: values that belong to no scene, made by people for the whole game.
// The macro stands once in the class's .cpp:
//
//   REGISTER_SETTINGS(GameUrls)
//
//   Ref<GameUrls> urls = world.assets.Find<GameUrls>("GameUrls");  // of settings/GameUrls.json
//
// Scenes, templates and other settings link to them by their names. A base class is registered too where it
// is linked to; the file then tells the "class".
#define REGISTER_SETTINGS(Class)                                              \
  REGISTER(Class)                                                             \
  REGISTER_ASSET(Class, [](::engine::World& world, const std::string& name) { \
    return ::engine::ReadSettings(world, typeid(Class), name);                \
  })

namespace engine {

std::shared_ptr<Object> ReadSettings(World& world, const std::type_info& type, const std::string& name,
                                     const std::string& folder = "settings/");

}  // namespace engine
