#include "DeviceChangeProcessor.h"

#include "app/services/GlobalComponents.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"

namespace lobby {

using framework::Locale;

bool DeviceChangeProcessor::Process(const framework::BackEndResult&,
                                    const std::function<void(const framework::BackEndResult&)>&) {
  framework::Log::Trace("DeviceChangeProcessor.Process");
  ui::MessageBoxParameters question(
      Locale::GetText("device_changed_title"), Locale::GetText("device_changed_message"),
      {Locale::GetText("bad_internet_button")}, [](int) { app::GlobalComponents::ResetGame(); }, true);
  question.showAfterSceneLoad = false;  // it may come while the game starts
  question.windowPriority = 10'000;     // over windows that wait for an answer, which never comes now
  ui::ScreenLock::Unlock();  // whoever has locked it may wait for an answer, too
  ui::MessageBox::Show(std::move(question));
  return true;
}

}  // namespace lobby
