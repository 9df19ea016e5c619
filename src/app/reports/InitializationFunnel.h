#pragma once

#include <string>
#include <string_view>

// Tells the server how far each start of the game comes: the steps that the game passes and, until the player
// can play, the errors. Steps may be posted at any time; the server gets them one by one and in their order,
// beside all other commands.
namespace app::InitializationFunnel {

void Initialize(const std::string& apiUrl, const std::string& appVersion);
void Reset();  // the steps that wait are sent after the next Initialize

// Texts that tell more go with the step: the name of the scene, as a rule.
void PostBreadcrumb(std::string_view tag, std::string_view param = "");
// The player has something to play with: the start went well.
void PostBreadcrumbWithSuccessMark(std::string_view tag, std::string_view param = "");
// And plays: of these only the first is sent.
void PostBreadcrumbWithSuccessAndDoneMark(std::string_view tag, std::string_view param = "");
// Only until the start went well.
void PostErrorBreadcrumb(std::string_view text);

void SetUserId(std::string_view uid);

}  // namespace app::InitializationFunnel
