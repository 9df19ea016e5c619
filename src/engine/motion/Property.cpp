/*
 * Binds a name to one value of a scene object, then reads, writes, keeps and restores it. The
 * constructor tries the table of the object's own values first and then the described fields of
 * each component. After that either _own or _component is set, and the other methods choose their
 * way by this. Both targets are held by Ref, which is tested before the raw _value is touched.
 */
#include "Property.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <stdexcept>

#include "engine/World.h"

namespace engine {

struct Property::OfObject {
  std::string_view name;
  double (*get)(const SceneObject& object);
  void (*set)(SceneObject& object, double value);
};

// Reads the whole vector, changes one axis and sets it again, so the other two axes keep their
// present values.
#define VECTOR_PROPERTY(name, Name, axis)                                                 \
  {                                                                                       \
    name, [](const SceneObject& object) { return double(object.transform.Name().axis); }, \
        [](SceneObject& object, double value) {                                           \
          Vector3 changed = object.transform.Name();                                      \
          changed.axis = float(value);                                                    \
          object.transform.Set##Name(changed);                                            \
        }                                                                                 \
  }

// An exact match here wins over a component's field of the same name, which can then only be
// reached with the class name in front.
const Property::OfObject Property::ofObject[] = {
    {"active", [](const SceneObject& object) { return double(object.IsActive()); },
     [](SceneObject& object, double value) { object.SetActive(value != 0); }},
    {"rotation", [](const SceneObject& object) { return double(object.transform.Angle()); },
     [](SceneObject& object, double value) { object.transform.SetAngle(float(value)); }},
    {"scale", [](const SceneObject& object) { return double(object.transform.Scale().x); },
     [](SceneObject& object, double value) { object.transform.SetScale(float(value)); }},
    VECTOR_PROPERTY("position.x", Position, x),
    VECTOR_PROPERTY("position.y", Position, y),
    VECTOR_PROPERTY("position.z", Position, z),
    VECTOR_PROPERTY("rotation.x", Rotation, x),
    VECTOR_PROPERTY("rotation.y", Rotation, y),
    VECTOR_PROPERTY("rotation.z", Rotation, z),
    VECTOR_PROPERTY("scale.x", Scale, x),
    VECTOR_PROPERTY("scale.y", Scale, y),
    VECTOR_PROPERTY("scale.z", Scale, z),
};

#undef VECTOR_PROPERTY

// The single values that a value consists of.
template <class Visit>
static void ForEachPart(const TypeInfo& type, void* value, const Visit& visit) {
  // Goes down through nested records in the order of their fields. Keep and Restore both rely on
  // this order.
  if (type.kind == TypeInfo::Kind::Record)
    for (const auto& field : type.fields) ForEachPart(field.type(), field.of(value), visit);
  else
    visit(type, value);
}

Property::Property(SceneObject& object, std::string_view name) : _object(&object) {
  const auto own = std::ranges::find(ofObject, name, &OfObject::name);
  if (own != std::end(ofObject)) {
    _own = own;
    return;
  }
  // The first component that has the name is taken. A failed FindIn may leave _type and _value
  // changed, but _component stays empty until one succeeds.
  for (Component* component : object.Components())
    if (FindIn(*component, name)) return;
  throw std::invalid_argument(object.Path() + " has no " + std::string(name) + " that could be animated");
}

bool Property::FindIn(Component& component, std::string_view name) {
  const std::string_view className = ShortName(component.Type().name);
  // The dot must follow directly, so a field whose name merely begins like the class keeps its
  // full name.
  if (name.starts_with(className) && name.substr(className.size()).starts_with('.'))
    name.remove_prefix(className.size() + 1);

  _type = &component.Type();
  // The address of the complete object, which can differ from that of its Component base.
  _value = dynamic_cast<void*>(&component);
  // Follows one field for each part of the name: "color.a" first leads to color, then to a within
  // it. The min calls cover the last part, which has no dot after it.
  for (std::string_view rest = name; !rest.empty();) {
    const size_t dot = std::min(rest.find('.'), rest.size());
    const auto field = std::ranges::find(_type->fields, rest.substr(0, dot), &TypeInfo::Field::name);
    if (field == _type->fields.end()) return false;
    _value = field->of(_value);
    _type = &field->type();
    rest.remove_prefix(std::min(dot + 1, rest.size()));
  }
  if (_type->kind == TypeInfo::Kind::List || _type->kind == TypeInfo::Kind::Map) return false;

  // "fill" gives SetFill. "color.a" gives "SetColor.a", so an operation for the whole color isn't
  // called for one of its parts.
  std::string setter = "Set" + std::string(name);
  setter[3] = char(std::toupper(static_cast<unsigned char>(setter[3])));
  _setter = component.Type().FindOperation(setter);
  // Anything but a double counts as whole, so that SetNumber rounds: 2.6 reaches an integer field
  // as 3.
  if (_type->get) _isWhole = !std::holds_alternative<double>(_type->get(_value));
  _component = &component;
  return true;
}

void Property::Set(const Scalar& value) const {
  if (_own) {
    // A number is tried first and a truth value only if that fails, which then becomes 1 or 0. A
    // value that is neither is an error even when the object is gone.
    const auto number = ToNumber(value);
    const auto truth = number ? std::nullopt : ToBool(value);
    if (!number && !truth) throw std::invalid_argument(ToText(value) + " is no number");
    if (_object) _own->set(*_object, number ? *number : *truth);
  } else if (!_component) {
    return;
  } else if (_setter) {
    // The operation comes before the field itself, so that the component can react to the change.
    _setter->call(dynamic_cast<void*>(_component.Get()), value);
  } else if (_type->kind == TypeInfo::Kind::Link) {
    // A link can't take text, so the text is used to find an asset of the type that the link leads
    // to.
    const auto asset = _component->GetWorld().assets.Find(*_type->target, ToText(value));
    if (!asset) throw std::invalid_argument("There is no " + ToText(value));
    _type->lead(_value, asset.Get());
  } else if (!_type->set || !_type->set(_value, value)) {
    throw std::invalid_argument(ToText(value) + " doesn't fit");
  }
}

// The object's own values take the number as it is; only those of components may need rounding.
void Property::SetNumber(double number) const {
  if (_own && _object)
    _own->set(*_object, number);
  else if (_component)
    Set(_isWhole ? std::round(number) : number);
}

double Property::Number() const {
  if (_own) return _object ? _own->get(*_object) : 0;
  return _component && _type->get ? ToNumber(_type->get(_value)).value_or(0) : 0;
}

// A record gives one entry for each part that can be read, and a link gives a Ref to its target.
// Parts that are neither are passed over and get no entry.
Property::Kept Property::Keep() const {
  if (_own) return {Scalar(Number())};
  Kept kept;
  if (_component)
    ForEachPart(*_type, _value, [&](const TypeInfo& type, void* value) {
      if (type.get)
        kept.emplace_back(type.get(value));
      else if (type.follow)
        kept.emplace_back(Ref<Object>(type.follow(value)));
    });
  return kept;
}

void Property::Restore(const Kept& kept) const {
  if (_own || _setter) return Set(std::get<Scalar>(kept.at(0)));
  // Must take entries under the same conditions as Keep adds them, or the later ones would go to
  // the wrong parts. So kept has to come from this same property.
  auto next = kept.begin();
  if (_component)
    ForEachPart(*_type, _value, [&](const TypeInfo& type, void* value) {
      if (type.get)
        type.set(value, std::get<Scalar>(*next++));
      else if (type.follow)
        type.lead(value, std::get<Ref<Object>>(*next++).Get());
    });
}

}  // namespace engine
