#pragma once

#include "BaseSceneLoader.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/ProgressBar.h"

namespace lobby {

// Shows how much of a download is there, as a text and a bar.
class TextProgressIndicator : public framework::AbstractProgressBar {
 public:
  void SetProgress(float progress, int64_t count, int64_t amount, std::string_view operationName) override;
  void SetProgressValue(float progress);
  static std::string FormatBytes(int64_t bytes);  // 12 MB

  engine::Ref<engine::TextMesh> percentText;
  engine::Ref<engine::ProgressBar> progressBar;
  std::string loadingKey, downloadingKey;  // of texts
  void OnCreate() override { SetProgressValue(0); }
  void OnStart() override { Run(ShowLoadingOnceThereAreTexts()); }
  DESCRIBE(TextProgressIndicator, (AbstractProgressBar), percentText, progressBar, loadingKey, downloadingKey)

 protected:
  void ShowLoading();

 private:
  engine::Task<> ShowLoadingOnceThereAreTexts();
  void Show(const std::string& text);
};

// And then that the scene itself is on its way.
class SceneLoadingTextProgressIndicator : public TextProgressIndicator, public ISceneLoadingProgress {
 public:
  void SetLoadSceneProgress(float progress) override;
  DESCRIBE(SceneLoadingTextProgressIndicator, (TextProgressIndicator))
};

}  // namespace lobby
