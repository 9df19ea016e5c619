#pragma once

// What nearly every file reads: it is compiled once. No file relies on it; each includes what it uses. What
// is often changed stays out, for all is built anew then.
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <deque>
#include <exception>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <set>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "engine/Answer.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioSource.h"
#include "engine/touch/TouchItem.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/scene/ComponentsCacheHolder.h"
#include "framework/services/App.h"
#include "framework/texts/ILocale.h"
#include "framework/values/DateTime.h"
#include "framework/values/EnumUtils.h"
