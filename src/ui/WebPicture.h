#pragma once

#include <memory>
#include <string>

#include "engine/picture/SpriteRenderer.h"

namespace ui {

// Shows a picture from the web on its object, as large as the room allows. Until it has come, and without an
// address, the object shows its own picture. In a long list only those are asked for that are in sight or
// nearly.
class WebPicture : public engine::Component {
 public:
  void SetAddress(const std::string& address);

  engine::Vector2 room{1, 1};
  void OnCreate() override;
  void OnEnable() override;
  DESCRIBE(WebPicture, (Component), room, SetAddress)

 private:
  bool IsNearlySeen() const;
  engine::Task<> Load(std::string address);

  engine::Ref<engine::SpriteRenderer> _view;
  engine::Ref<engine::Sprite> _ownPicture;
  engine::Vector2 _ownSize;
  std::string _address;
  std::shared_ptr<engine::Sprite> _picture;
};

}  // namespace ui
