#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "AnimatorStates.h"
#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

// Shows its object and those below it as its states tell. The game sets parameters, by their names; they take
// effect with the frame's animations. An unknown name does nothing. When its object is deactivated it returns
// to its first state.
class Animator : public Component {
 public:
  Ref<AnimatorStates> states;
  float speed = 1;

  // A trigger stays set until it has led to another state or is reset. An inactive animator follows it once
  // active.
  void SetTrigger(const std::string& name);
  void ResetTrigger(const std::string& name);
  bool IsTriggerSet(std::string_view name) const { return Get(name) != 0; }

  void SetBool(std::string_view name, bool value) { Set(name, value); }
  void SetInteger(std::string_view name, int value) { Set(name, value); }
  void SetFloat(std::string_view name, float value) { Set(name, double(value)); }
  bool GetBool(std::string_view name) const { return Get(name) != 0; }
  int GetInteger(std::string_view name) const { return int(Get(name)); }
  float GetFloat(std::string_view name) const { return float(Get(name)); }

  struct Parameter {
    std::string name;
    AnimatorStates::Kind kind;
    double value = 0;
  };
  const std::vector<Parameter>& Parameters() const;
  bool HasParameter(std::string_view name) const { return Find(name) != nullptr; }

  const std::string& CurrentState(size_t layer = 0) const;  // its name
  void Play(const std::string& state);                      // at once, from its beginning
  void Rebind();                                            // back to the first state, with nothing set

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(Animator, (Component), states, speed, SetTrigger, ResetTrigger, Play, Rebind)

 private:
  class Machine;
  Machine* GetMachine() const;
  Parameter* Find(std::string_view name) const;
  void Set(std::string_view name, double value);
  double Get(std::string_view name) const;
  void Advance();

  mutable std::shared_ptr<Machine> _machine;  // made of the states when they are first needed
  Connection _frames;
};

}  // namespace engine
