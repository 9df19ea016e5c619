#pragma once

#include <functional>
#include <string>

#include "framework/json/Json.h"

// Calls static methods of the app's Android side. A build for phones sets the receiver; elsewhere there is
// nobody to call.
namespace framework::AndroidJava {

using Receiver =
    std::function<Json(const std::string& className, const std::string& method, const JsonArray& arguments)>;
void SetReceiver(Receiver receiver);

bool IsAvailable();
Json CallStatic(const std::string& className, const std::string& method, const JsonArray& arguments = {});

}  // namespace framework::AndroidJava
