/*
 * Checks the ways FindCycles returns, in the order of the map's keys, and its exception.
 */
#include <gtest/gtest.h>

#include "GraphUtils.h"

namespace framework {

TEST(GraphUtilsTest, FindsTheWayAroundEachCycle) {
  const GraphUtils::Graph<char> graph{{'A', {'D', 'B'}}, {'B', {'C'}}, {'C', {'A'}}, {'D', {}}, {'E', {'E'}}};
  EXPECT_EQ(GraphUtils::FindCycles(graph),
            (std::vector<std::vector<char>>{{'B', 'C', 'A'}, {'C', 'A', 'B'}, {'A', 'B', 'C'}, {'E'}}));
  // B is led to but has no entry of its own.
  EXPECT_THROW(GraphUtils::FindCycles<char>({{'A', {'B'}}}), KeyNotFoundError);
}

}  // namespace framework
