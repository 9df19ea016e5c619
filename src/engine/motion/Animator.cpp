/*
 * Runs a state machine that animates an object. The machine is made of the states on first use and
 * keeps the parameters, the values that animations change and the layers. In each frame every
 * layer picks a way by the parameters, the triggers used are cleared, and then each layer enters a
 * new state or moves the current one on. Entering a state puts back what the one before changed
 * and the new one doesn't animate.
 */
#include "Animator.h"

#include <algorithm>

#include "AnimatorPlan.h"
#include "BoundAnimation.h"
#include "engine/World.h"

namespace engine {

REGISTER(Animator)

// The states at work on one object. Calls of animations lead back to the game, which may do anything to the
// animator: code that makes such calls holds the machine and looks again whether the state is still the same.
class Animator::Machine {
 public:
  Machine(const AnimatorStates& states, SceneObject& object)
      : source(&states), _plan(states.Plan()), _values(object) {
    // Same order as in the plan, since its checks refer to parameters by index.
    for (const auto& [name, kind] : _plan->parameters) parameters.push_back({name, kind});
    for (const auto& layer : _plan->layers) _layers.emplace_back(layer, _values);
  }

  const Ref<const AnimatorStates> source;
  std::vector<Parameter> parameters;

  // Goes back to the beginning; the first states are shown by the next Start.
  void Reset() {
    for (Parameter& parameter : parameters) parameter.value = 0;
    for (Layer& layer : _layers) layer.Reset();
  }
  void Start() {
    for (Layer& layer : _layers)
      if (!layer.IsShown()) layer.Enter(0);
  }
  void Advance(float seconds) {
    // All layers choose before any trigger is cleared, so one trigger can move several layers.
    // Clearing comes before the layers enter their states, so a trigger set by a call in there
    // lasts until the next frame.
    for (Layer& layer : _layers) layer.way = layer.FindWay(parameters);
    for (const Layer& layer : _layers)
      if (layer.way) UseTriggers(*layer.way);
    for (Layer& layer : _layers) layer.Advance(seconds, parameters);
  }
  void Play(const std::string& state) {
    for (Layer& layer : _layers)
      if (const auto found = layer.plan.Find(state)) layer.Enter(*found);
  }

  const std::string& CurrentState(size_t layer) const {
    static const std::string none;
    return layer < _layers.size() ? _layers[layer].State().name : none;
  }

 private:
  struct Layer {
    Layer(const AnimatorPlan::Layer& plan, AnimatedValues& values)
        : plan(plan), _values(values), _animations(plan.states.size()) {
      for (const auto& path : plan.shown)
        if (values.Root().FindByPath(path)) {
          _changed.push_back(&values.Find(path, "active"));
          // With false as the first value, leaving a state hides the object, and the first Enter
          // hides those that its state doesn't show.
          _changed.back()->first = {false};
        }
    }

    const AnimatorPlan::Layer& plan;
    const AnimatorPlan::Way* way = nullptr;  // to be taken in this frame

    const AnimatorPlan::State& State() const { return plan.states[_state]; }
    bool IsShown() const { return _animation; }
    void Reset();
    void Enter(size_t state, float time = 0);
    const AnimatorPlan::Way* FindWay(const std::vector<Parameter>& parameters) const;
    void Advance(float seconds, const std::vector<Parameter>& parameters);

   private:
    AnimatedValues& _values;
    std::vector<std::unique_ptr<BoundAnimation>> _animations;  // of the states that were shown
    std::vector<AnimatedValues::Value*> _changed;
    size_t _state = 0;
    BoundAnimation* _animation = nullptr;  // that of the state, once it is shown
    // Grows with each Reset, so also when the same state is entered again, which _state wouldn't
    // tell.
    unsigned _entries = 0;
  };

  void UseTriggers(const AnimatorPlan::Way& way) {
    for (const auto& check : way.checks)
      if (Parameter& parameter = parameters[check.parameter]; parameter.kind == AnimatorStates::Kind::Trigger)
        parameter.value = 0;
  }

  const std::shared_ptr<const AnimatorPlan> _plan;
  AnimatedValues _values;
  std::vector<Layer> _layers;
};

// _changed is kept, so that the next Enter can put back what the stopped state changed.
void Animator::Machine::Layer::Reset() {
  if (_animation) _animation->Stop();
  _animation = nullptr;
  _state = 0;
  ++_entries;
  way = nullptr;
}

void Animator::Machine::Layer::Enter(size_t state, float time) {
  Reset();
  _state = state;
  auto& animation = _animations[state];
  if (!animation) animation = std::make_unique<BoundAnimation>(State().animation, _values);
  _animation = animation.get();

  const unsigned entries = _entries;
  // _changed is replaced first, because restoring may run hooks that enter another state; the loop
  // below then spares the values of that one.
  const auto before = std::exchange(_changed, animation->Values());
  for (const auto* value : before)
    if (!std::ranges::count(_changed, value)) _values.Root().GetWorld().Guard([&] { value->Restore(); });
  if (_entries != entries) return;  // a hook of a hidden object has changed the state
  // The state before may have changed all of a colour, of which this one changes a part.
  for (auto* const value : _changed) value->NoteFirst();
  animation->weight = plan.weight;
  animation->Start(time);
}

const AnimatorPlan::Way* Animator::Machine::Layer::FindWay(const std::vector<Parameter>& parameters) const {
  const auto holds = [&](const AnimatorPlan::Check& check) {
    return check.condition.Holds(parameters[check.parameter].value);
  };
  // The first way that holds wins. An untriggered way to the state itself is skipped, or a
  // condition such as stars == 10 would start that state anew in every frame.
  for (const auto& way : plan.ways)
    if (way.from.value_or(_state) == _state && (way.isTriggered || way.to != _state) &&
        std::ranges::all_of(way.checks, holds))
      return &way;
  return nullptr;
}

void Animator::Machine::Layer::Advance(float seconds, const std::vector<Parameter>& parameters) {
  if (!_animation) return;  // another layer's call has deactivated the object
  if (way) return Enter(way->to);
  // With a parameter of 0.25 and a length of 2 the pose is that at 0.5 seconds; 9 counts as 1.
  if (const auto pose = State().pose)
    return _animation->Show(std::clamp(float(parameters[*pose].value), 0.f, 1.f) * _animation->Length());

  const unsigned entries = _entries;
  _animation->Advance(seconds);
  // What is left over goes to the next state: 0.3 seconds into a length of 0.25 it begins at 0.05.
  if (_entries == entries && _animation->IsOver() && State().next)
    Enter(*State().next, _animation->Time() - _animation->Length());
}

// Null as long as no states were set. Other states bring a new machine with its parameters at 0,
// so those who run it hold a copy of the pointer.
Animator::Machine* Animator::GetMachine() const {
  if (states && (!_machine || _machine->source != states.Get()))
    _machine = std::make_shared<Machine>(*states, Owner());
  return _machine.get();
}

void Animator::OnEnable() {
  _frames = GetWorld().Animate.Connect(IfAlive(this, &Animator::Advance));
  if (GetMachine()) std::shared_ptr(_machine)->Start();
}

// A switched-off component on an active object keeps its state and parameters.
void Animator::OnDisable() {
  _frames.Drop();
  if (_machine && !Owner().IsActiveInHierarchy()) _machine->Reset();
}

void Animator::Advance() {
  if (!GetMachine()) return;
  const auto machine = _machine;
  machine->Start();  // new states aren't shown yet
  machine->Advance(float(GetWorld().Now().delta) * speed);
}

void Animator::SetTrigger(const std::string& name) { Set(name, 1); }

void Animator::ResetTrigger(const std::string& name) { Set(name, 0); }

// Enters the state in each layer that has one of that name; ignored while the object is inactive.
void Animator::Play(const std::string& state) {
  if (Owner().IsActiveInHierarchy() && GetMachine()) std::shared_ptr(_machine)->Play(state);
}

void Animator::Rebind() {
  if (!GetMachine()) return;
  const auto machine = _machine;
  machine->Reset();
  if (Owner().IsActiveInHierarchy()) machine->Start();
}

const std::vector<Animator::Parameter>& Animator::Parameters() const {
  static const std::vector<Parameter> none;
  return GetMachine() ? _machine->parameters : none;
}

Animator::Parameter* Animator::Find(std::string_view name) const {
  if (!GetMachine()) return nullptr;
  const auto found = std::ranges::find(_machine->parameters, name, &Parameter::name);
  return found == _machine->parameters.end() ? nullptr : &*found;
}

void Animator::Set(std::string_view name, double value) {
  if (Parameter* parameter = Find(name)) parameter->value = value;
}

double Animator::Get(std::string_view name) const {
  const Parameter* parameter = Find(name);
  return parameter ? parameter->value : 0;
}

const std::string& Animator::CurrentState(size_t layer) const {
  static const std::string none;
  return GetMachine() ? _machine->CurrentState(layer) : none;
}

}  // namespace engine
