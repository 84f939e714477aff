/*
 * Checks what a player pays for changing name and body, by sending one request after another and
 * comparing his diamonds before and after each.
 */
#include "config/rows/param.h"
#include "game/text/param_config_mgr.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, AnotherNameAndBodyCostWhatTheWindowShows) {
  const auto price =
      static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::ChangeNameMoney));
  Say("addmoney 3 1000");
  struct Case {
    std::string Name;
    uint8_t Body;
    uint32_t Pays;
  };
  const Case same{Player().Name, Player().Sex, 0};
  // The order counts: the unchanged request must not use up the free change, which Aster then
  // gets. After that a name, a body or both cost the same.
  for (const Case& c : {same, {"Aster", 2, 0}, {"Basil", 1, price}, {"Basil", 2, price}, {"Clove", 2, price}}) {
    const uint32_t before = Player().Money.at(kDiamonds);
    const auto change = MakeRef<net::CSChangePlayerInfoReq>();
    change->RoleName = c.Name;
    change->Sex = c.Body;
    ASSERT_EQ(Ask<net::CSChangePlayerInfoRes>(change), 0) << c.Name;
    EXPECT_EQ(before - Player().Money.at(kDiamonds), c.Pays) << c.Name << " " << int{c.Body};
    Say("nextday");
  }
}
}  // namespace
}  // namespace stand_in
