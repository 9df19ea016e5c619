#pragma once

#include <string>
#include <vector>

#include "engine/SceneObject.h"
#include "engine/TextMesh.h"

// What the first scene shows of the engine, until the game itself starts there.
namespace game {

// Swings to and fro.
class Swing : public engine::Component {
 public:
  engine::Vector2 way{1, 0};
  float seconds = 2;  // there and back
  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(Swing, (Component), way, seconds)

 private:
  engine::Vector2 _middle;
};

class Counter : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> label;
  void Add();
  DESCRIBE(Counter, (Component), label, Add)

 private:
  int _count = 0;
};

// Says the same in one language after the other.
class Greeting : public engine::Component {
 public:
  std::vector<std::string> texts;
  void OnStart() override { Next(); }
  void Next();
  DESCRIBE(Greeting, (Component), texts, Next)

 private:
  size_t _next = 0;
};

// A window that nobody has drawn: its wireframe is what the player sees.
class Notice : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> title;
  engine::Ref<engine::TextMesh> message;
  engine::Ref<engine::SceneObject> picture;
  engine::Ref<engine::SceneObject> closeButton;
  void Praise();
  void Close() { Owner().Destroy(); }
  DESCRIBE(Notice, (Component), title, message, picture, closeButton, Praise, Close)
};

// Opens the wireframe of any class by its name.
class Showcase : public engine::Component {
 public:
  void Show(const std::string& className);
  DESCRIBE(Showcase, (Component), Show)
};

// Starts the game's services, and tells when they are ready.
class ServicesStart : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> label;
  void OnStart() override;
  void Reset();
  DESCRIBE(ServicesStart, (Component), label, Reset)

 private:
  engine::Task<> ShowReady();
};

}  // namespace game
