/*
 * Checks that JSON text survives reading and writing, and that bad text is refused.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "Json.h"

namespace backend {

TEST(JsonTest, KeepsEachKindOfNumberAndText) {
  for (const char* text : {R"({"a":[1,-9223372036854775808,5.0,true,null,{}],"b":"ä\u0001\""})", "[]", "7"})
    EXPECT_EQ(Json::Parse(text).Write(), text);
}

TEST(JsonTest, RefusesWhatIsNoJsonOrWouldCostTheStack) {
  // The 100,000 brackets are far beyond the depth limit, which ends the reading early.
  for (const std::string& text :
       {std::string("{\"a\":"), std::string(), std::string("{} x"), std::string(100'000, '[')})
    EXPECT_THROW(Json::Parse(text), std::invalid_argument);
}

}  // namespace backend
