#include <gtest/gtest.h>

#include "client/tables/attr_data_config_mgr.h"
#include "client/tables/ladder_price_cfg_mgr.h"
#include "client/tables/model_config_mgr.h"
#include "client/tables/monster_config_mgr.h"
#include "config/tables/test_tables.h"
#include "core/log/test_log.h"

namespace {

struct ManagersTest : testing::Test {
  TestTables Tables;
  TestLog Log;
};

TEST_F(ManagersTest, AttributePagesShowWhatHasAnIcon) {
  Tables.Add<ResDef::AttrDataConfig>("AttrID\tplantAttrIcon\n1\tsword\n2\t\n3\theart\n");
  AttrDataConfigMgr attributes;
  ASSERT_EQ(attributes.GetShowAttrCfg().Count(), 2);
  EXPECT_EQ(attributes.GetShowAttrCfg()[1]->AttrID, 3);
  EXPECT_EQ(attributes.GetAllShowAttrCfg().Count(), 3);
  EXPECT_FALSE(attributes.GetAttrDataCfgByAttrType(2));
  EXPECT_TRUE(attributes.GetAttrDataCfgFromAllCfgsByAttrType(2));
  EXPECT_EQ(Log.Take(), "");
  EXPECT_FALSE(attributes.GetAttrDataConfigByAttrID(999));
  EXPECT_EQ(Log.Take(), "ERROR:get config ResDef.AttrDataConfig fail id 999!\n");
}

TEST_F(ManagersTest, ABodyWithoutKindWearsWhatMenWear) {
  Tables.Add<ResDef::PlayerModelPairConfig>("BodyType\tClothId\tModelID\n1\t5\t51\n2\t5\t52\n");
  ModelConfigMgr models;
  using enum ResDef::RoleBodyType;
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_NONE, 5), 51u);
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_FEMALE, 5), 52u);
  EXPECT_FALSE(models.GetFashionModelPairConfig(ROLE_BODY_NONE, 5));
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_MALE, 6), 0u);
}

TEST_F(ManagersTest, TheLastPriceOfALadderStays) {
  Tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyNum\n7\t1\t10\n7\t3\t30\n7\t2\t20\n");
  LadderPriceCfgMgr prices;
  EXPECT_EQ(prices.GetMaxNum(7), 3);
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 9)->CurrencyNum, 30);
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 2)->CurrencyNum, 20);
  EXPECT_FALSE(prices.GetLadderPriceCfg(7, 0));
  EXPECT_EQ(prices.GetMaxNum(8), 0);
}

}  // namespace
