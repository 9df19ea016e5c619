/*
 * Small components for a scene: one moves its object on every frame, others change a label when
 * called, one opens wireframes by class name, and one starts the services and waits for them.
 */
#include "FirstScene.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

#include "app/GlobalComponents.h"
#include "app/ServiceProvider.h"
#include "engine/Wireframe.h"
#include "engine/World.h"

namespace game {

using namespace engine;

REGISTER(Swing)
REGISTER(Counter)
REGISTER(Greeting)
REGISTER(Notice)
REGISTER(Showcase)
REGISTER(ServicesStart)

void Swing::OnCreate() { _middle = Owner().transform.Position().Flat(); }

void Swing::OnUpdate() {
  // Taken from the game's clock, not summed up by frame. With 2 seconds, it is farthest along the
  // way at 0.5 and back in the middle at 1.
  const double turn = GetWorld().Now().game / seconds * 2 * std::numbers::pi;
  Owner().transform.SetPosition(_middle + way * float(std::sin(turn)));
}

void Counter::Add() { label->SetText(std::to_string(++_count)); }

void Greeting::Next() {
  // Without texts, at() throws here, before the next line could divide by zero.
  Owner().Get<TextMesh>()->SetText(texts.at(_next));
  _next = (_next + 1) % texts.size();
}

void Notice::Praise() { message->SetText("Thank you!"); }

void Showcase::Show(const std::string& className) {
  const auto types = FindTypesNamed(className);
  // A name that several classes share is refused like an unknown one, before any object is made.
  if (types.size() != 1) throw std::invalid_argument("There is no class " + className);
  SceneObject& window = GetWorld().Templates().AddChild(className);
  MakeWireframe(*types.front(), window);
  window.SetLayerOfTree(GetWorld().Layer("Windows"));
  window.transform.SetPosition({0, 0, -20});
  window.SetParent(*Owner().Scene());
}

void ServicesStart::OnStart() {
  app::GlobalComponents::ForceInit();
  Run(ShowReady());
}

Task<> ServicesStart::ShowReady() {
  co_await app::ServiceProvider::WaitForInitialization();
  label->SetText("Ready");
}

void ServicesStart::Reset() { app::GlobalComponents::ResetGame(); }

}  // namespace game
