/*
 * Reports the loading scene's life to the start-up funnel, ends the cross-fade, and shows changing
 * hints. LoadingHint reads the start counter, waits for the texts, and changes hints until none
 * matches. On destruction it stores the counter plus one, so the next start no longer counts as
 * the first.
 */
#include "LoadingScene.h"

#include "app/reports/InitializationFunnel.h"
#include "engine/platform/Preferences.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/texts/Culture.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/screen/CrossfadeEffect.h"

namespace lobby {

REGISTER(LoadingScene)
REGISTER(LoadingHint)

using namespace engine;

static constexpr auto GAMESTART_COUNTER_PREFS_KEY = "game_start_counter";
// Hints that another platform lacks.
static constexpr auto NO_WEBGL_PREFIX = "no_webgl_";

void LoadingScene::OnCreate() { app::InitializationFunnel::PostBreadcrumb("loading.awake"); }

void LoadingScene::OnStart() {
  app::InitializationFunnel::PostBreadcrumb("loading.start");
  framework::TrackGameEvent::LogShowScreen("Loading");
  ui::CrossfadeEffect::EndEffect(0.3f);
}

void LoadingScene::OnDestroy() { app::InitializationFunnel::PostBreadcrumb("loading.destroy"); }

Task<> LoadingHint::ShowHints() {
  _loadCounter = Preferences::GetInteger(GAMESTART_COUNTER_PREFS_KEY);
  // The scene may be there before the texts.
  co_await Until([this] {
    std::string any;
    return framework::LocaleExtension::GetRandomText(framework::Locale::CurrentLocale(), {localeKeyMask},
                                                     any);
  });
  std::string mask = _loadCounter == 0 ? localeKeyFirstStartMask : localeKeyMask;
  // Only the first pass can use the first-start mask, since the loop's step sets the ordinary one.
  // With a counter of 0 the first hint is for newcomers and the second is ordinary.
  for (std::string hint;; mask = localeKeyMask) {
    // Fetched anew for each hint, because the locale may change during the wait.
    const auto& locale = framework::Locale::CurrentLocale();
    if (!framework::LocaleExtension::GetRandomText(locale, {mask, NO_WEBGL_PREFIX + mask}, hint)) co_return;
    text->SetText(forceCaps ? framework::Locale::CurrentCulture().ToUpper(hint) : hint);
    co_await Seconds(hintChangeTime);
  }
}

void LoadingHint::OnDestroy() {
  Preferences::SetInteger(GAMESTART_COUNTER_PREFS_KEY, _loadCounter + 1);
  Preferences::Save();
}

}  // namespace lobby
