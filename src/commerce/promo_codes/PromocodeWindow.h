#pragma once

#include <map>

#include "PromocodePresenter.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TextInput.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// Opens the community's invitation or its page.
void OpenFunPage();

// Takes a promo code. It opens with a code that is typed already, or an empty one.
class PromocodeWindow : public ui::WindowOf<ui::WindowType::PromocodeWindow, std::string> {
 public:
  struct ErrorInfo {
    int errorCode = 0;  // the server's; 1 is an empty field
    std::string errorText;
    DESCRIBE(ErrorInfo, (), errorCode, errorText)
  };
  engine::Ref<engine::TextInput> promocodeInput;
  std::vector<ErrorInfo> errorsInfo;
  engine::Ref<engine::TextMesh> errorLabel;
  engine::Ref<engine::SceneObject> greyBtn, greenBtn;  // one of them shows

  void OnApplyButtonClicked();
  void OpenFunPage() { commerce::OpenFunPage(); }
  void OnCreate() override;
  DESCRIBE(PromocodeWindow, (WindowOf), promocodeInput, errorsInfo, errorLabel, greyBtn, greenBtn,
           OnApplyButtonClicked, OpenFunPage)

 protected:
  void Fill(const std::string& code) override;

 private:
  void UpdateButtons() const;
  void OnAnswer(const PromocodeUseConfig& answer);
  void ShowError(int code);
  void ShowError(const std::string& text);

  std::string _sentCode;  // isn't sent twice in a row
  engine::Connections _input;
};

// Tells a player that there are codes, and gives the first one.
class PromocodeWelcomeWindow : public ui::WindowOf<ui::WindowType::PromocodeWelcomeWindow> {
 public:
  void OnOkClick();
  void OpenFunGroup() { OpenFunPage(); }
  DESCRIBE(PromocodeWelcomeWindow, (WindowOf), OnOkClick, OpenFunGroup)
};

}  // namespace commerce
