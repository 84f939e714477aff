#include <gtest/gtest.h>

#include "schema/generator/kinds.h"
#include "schema/generator/list_errors.h"

namespace {
TEST(Events, EveryFaultNamesItsPlace) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"data net\n  CSItem\ninterface IBag\n  Take  item CSItem, count i32\n  unsent Drop\n", ""},
      {"interfaces IBag\n", "L:1: error: write: interface NAME\n"},
      {"interface IBag\n  Take  item Item\n", "L:2: error: unknown type: Item\n"},
      {"interface IBag\n  Take  i32\n", "L:2: error: write: EVENT VALUE TYPE, VALUE TYPE\n"},
      {"interface IBag\n  Take\n  unsent Take\n", "L:3: error: IBag.Take is there twice\n"},
      {"interface IBag\ninterface IBag\n", "L:2: error: IBag is there twice\n"},
      {"data\n  Item\nrow ResDef\n  Item\n", "L:4: error: the type Item is there twice\n"},
  };
  for (auto [text, errors] : cases) EXPECT_EQ(ListErrors(text, GenerateEvents), errors) << text;
}
}  // namespace
