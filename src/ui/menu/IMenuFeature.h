#pragma once

namespace ui {

// A feature with a window that the settings lead to. Its presenter implements one of the interfaces below; in
// a build without the feature its button is hidden.
class IMenuFeature {
 public:
  virtual ~IMenuFeature() = default;
  virtual bool HasState() const = 0;  // the server lets this player have it
  virtual void ShowWindow() = 0;
};
class IEmailFeature : public IMenuFeature {};
class IPromocodeFeature : public IMenuFeature {};

}  // namespace ui
