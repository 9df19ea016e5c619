/*
 * Keeps two single calls going, one that counts and one that throws, so a counter that goes on
 * rising shows that the error doesn't stop the others.
 */
#include "TestEventDispatcher.h"

#include "EventDispatcher.h"
#include "framework/log/DebugUtils.h"
#include "framework/values/Errors.h"

namespace framework {

REGISTER(TestEventDispatcher)

void TestEventDispatcher::OnStart() {
  EventDispatcher::Instance()->AddSingleCall({this, &TestEventDispatcher::Count});
  EventDispatcher::Instance()->AddSingleCall({this, &TestEventDispatcher::Fail});
}

void TestEventDispatcher::Count() {
  EventDispatcher::Instance()->AddSingleCall({this, &TestEventDispatcher::Count});
  if (++_callCounter % 100 == 0)
    DebugUtils::Log("[TestEventDispatcher] call counter: " + std::to_string(_callCounter));
}

void TestEventDispatcher::Fail() {
  // Renewed before the throw, since nothing after it would run.
  EventDispatcher::Instance()->AddSingleCall({this, &TestEventDispatcher::Fail});
  throw Error("real exception");
}

}  // namespace framework
