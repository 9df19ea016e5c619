/*
 * Holds the provider, the settings, the loaded language and the switch event together in one
 * state. Initialize has to come before SwitchLocale, which uses the provider and the settings
 * unchecked. A switch loads the texts, stores the choice and raises the event last, so subscribers
 * already find the new language.
 */
#include "Locale.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

struct State {
  engine::Ref<ILocaleProvider> provider;
  engine::Ref<ILocaleSettings> settings;
  ILocale current;
  engine::Event<> OnLocaleSwitch;
};
const engine::PerWorld<State> state;

}  // namespace

void Locale::Initialize(engine::Ref<ILocaleProvider> provider, engine::Ref<ILocaleSettings> settings) {
  if (!provider) throw ArgumentNullError("provider");
  if (!settings) throw ArgumentNullError("settings");
  state->provider = provider;
  state->settings = settings;
  // Emptied so that SwitchLocale doesn't return early for the same language: the new provider's
  // texts are loaded and the event is raised in any case.
  state->current = {};
  SwitchLocale(GetCurrentLocaleId(*provider, *settings));
}

std::string Locale::GetCurrentLocaleId(const ILocaleProvider& provider, const ILocaleSettings& settings) {
  const auto& locales = provider.Locales();
  // The stored choice goes first. If it is "de" and the provider has "en" and "ru", the device's
  // language is tried next.
  for (const std::string& wanted : {settings.CurrentLocale(), settings.DeviceLocale()})
    if (std::ranges::count(locales, wanted) > 0) return wanted;
  return locales.empty() ? "" : locales.front();
}

void Locale::SwitchLocale(const std::string& locale) {
  if (state->current && state->current.locale == locale) return;
  state->current = ILocale(*state->provider, locale);
  state->settings->SetCurrentLocale(locale);
  engine::World::Current().Raise(state->OnLocaleSwitch);
}
engine::Event<>& Locale::OnLocaleSwitch() { return state->OnLocaleSwitch; }

const ILocale& Locale::CurrentLocale() { return state->current; }
std::string Locale::GetText(std::string_view key) {
  const ILocale& current = CurrentLocale();
  return current ? current.GetText(key, key) : fmt::format("NO_LOC({})", key);
}

}  // namespace framework
