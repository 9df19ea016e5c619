#pragma once

#include "BaseUIComponent.h"
#include "CountedNumber.h"

namespace lobby {

// What the player owns of one kind, counted to each new amount.
class UIAmountComponent : public BaseUIComponent {
 public:
  engine::Ref<ui::TextRunner> label;

  void Init(Presenter presenter) override;
  DESCRIBE(UIAmountComponent, (BaseUIComponent), label)

 protected:
  virtual int64_t Amount() const = 0;

 private:
  void UpdateData();

  bool _isKnown = false;  // the first amount is there at once
  CountedNumber _number;
};

// The balance.
class UIMoneyComponent : public UIAmountComponent {
 public:
  DESCRIBE(UIMoneyComponent, (UIAmountComponent))

 protected:
  int64_t Amount() const override { return _presenter->Money(); }
};

enum class KeyType { KeysSilver, KeysGold };
DESCRIBE_ENUM(KeyType, KeysSilver, KeysGold)

// The keys. Most players have none.
class UIKeysComponent : public UIAmountComponent {
 public:
  KeyType keyType = KeyType::KeysSilver;
  engine::Ref<engine::SceneObject> view;  // is there once the player has some

  void Init(Presenter presenter) override;
  DESCRIBE(UIKeysComponent, (UIAmountComponent), keyType, view)

 protected:
  int64_t Amount() const override {
    return keyType == KeyType::KeysGold ? _presenter->KeysGold() : _presenter->KeysSilver();
  }
};

}  // namespace lobby
