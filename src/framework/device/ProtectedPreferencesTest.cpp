/*
 * Stores two secrets, which share one key file, reads both back and then damages one of them.
 */
#include "ProtectedPreferences.h"
#include "engine/TestWorld.h"
#include "engine/platform/Preferences.h"
#include "framework/values/Errors.h"

namespace framework {
namespace {

TEST(ProtectedPreferencesTest, EachSecretStaysReadableAndNoneCanBeChanged) {
  const engine::TestWorld world;
  ProtectedPreferences::SetText("first", "one");
  ProtectedPreferences::SetText("second", "two");
  EXPECT_EQ(ProtectedPreferences::GetText("first"), "one");
  EXPECT_EQ(ProtectedPreferences::GetText("second"), "two");
  std::string hidden = engine::Preferences::GetText("first");
  // The middle lies behind the mark, so one flipped bit spoils the Base64 or what it encodes, and
  // either must end in an Error.
  hidden[hidden.size() / 2] ^= 1;
  engine::Preferences::SetText("first", hidden);
  EXPECT_THROW(ProtectedPreferences::GetText("first"), Error);
}

}  // namespace
}  // namespace framework
