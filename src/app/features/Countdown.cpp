/*
 * Lets code that works with TypeInfo treat a Countdown as one scalar number.
 */
#include "Countdown.h"

#include "LateNews.h"

template <>
const engine::TypeInfo& engine::TypeOf<app::Countdown>() {
  static const TypeInfo type{.kind = TypeInfo::Kind::Scalar,
                             .get = [](const void* countdown) -> Scalar {
                               // Gives what is left at the moment of reading, so two reads of the
                               // same object may differ.
                               return static_cast<const app::Countdown*>(countdown)->Left();
                             },
                             .set =
                                 [](void* countdown, const Scalar& value) {
                                   // A value that is no number leaves the old countdown as it was,
                                   // and false tells the caller so.
                                   const auto seconds = ToNumber(value);
                                   if (seconds)
                                     *static_cast<app::Countdown*>(countdown) =
                                         app::LateNews::SecondsLeft(*seconds);
                                   return seconds.has_value();
                                 }};
  return type;
}
