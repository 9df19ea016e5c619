/*
 * Sets the bundle's own texts to the language in use and then initializes them, as soon as the
 * object is created; without a locale it only logs an error.
 */
#include "LobbyLocaleFromBundleInitializer.h"

#include "engine/TypeInfo.h"
#include "framework/log/Log.h"

namespace lobby {

REGISTER(LobbyLocaleFromBundleInitializer)

void LobbyLocaleFromBundleInitializer::OnCreate() {
  if (!locale) return framework::Log::Error("Can't init locale from bundle.");
  framework::Log::Trace("Reinit locale from bundle.");
  locale->GetLocaleSettings().SetCurrentLocale(framework::Locale::CurrentLocale().locale);
  locale->Initialize();
}

}  // namespace lobby
