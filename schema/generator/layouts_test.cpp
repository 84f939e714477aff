#include "schema/generator/kinds.h"
#include "schema/generator/list_errors.h"

namespace {
TEST(LayoutLists, EveryFaultNamesItsPlace) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"window A\n  m_btnB\n    m_btnB\n", "L:3: error: there is another m_btnB in A\n"},
      {"window A\nwidget A\n", "L:2: error: there is another A\n"},
      {"window A\n  m_buttonB\n  m_itemC = D\n",
       "L:2: error: unknown kind of field: m_buttonB\nL:3: error: no view D\n"},
      {"window A : B\n", "L:1: error: no view B\n"},
      {"window A\n  B @x\n", "L:2: error: no anchor: x (c t b l r tl tr bl br)\n"},
      // Lines that change nodes of a copied view add no fields.
      {"widget A\n  m_textB\nwidget C : A\n  m_textB size=3\nwindow D\n  m_itemA = A\n    m_textB\n  m_textB\n",
       ""},
      // Models and effects have no fields.
      {"asset A\n  m_buttonB\n", ""},
  };
  for (auto [text, errors] : cases) EXPECT_EQ(ListErrors(text, GenerateLayouts), errors) << text;
}
}  // namespace
