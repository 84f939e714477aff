#include "proto/login.h"
#include "proto/role.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ANewLevelMakesHimStrongerAtOnce) {
  Say("level 9");
  const auto told = Last<net::CSNotifyRoleDataDirty>()->RoleData;
  EXPECT_EQ(told->BaseData->Level, 9);
  EXPECT_TRUE(told->HaveKvAttrData);
}
}  // namespace
}  // namespace stand_in
