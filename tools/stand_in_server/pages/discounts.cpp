// What leads to web pages: the line "discounts" tells where one can charge for less, which comes up by itself
// then; "prize" what one gets for trying another game.
#include "proto/floating_cups.h"
#include "proto/spring_nien.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

constexpr uint32_t kGuide = 190, kPrize = 165;  // activities

static void TellDiscounts(GameServer& server) {
  Tell<net::CSNotifyThreeKJGuideConfig>(server, [](auto& told) {
    told.CfgCnt = 1;
    net::CSThreeKJGuideConfigEntry& guide = *told.CfgList[0];
    guide.ActivityID = kGuide;
    guide.TitleText[0] = "官网充值";
    guide.TitleCommon[0] = "在官网充值，每次多得一成钻石。";
    guide.TitleText[1] = "怎么做";
    guide.TitleCommon[1] = "点击下方按钮，登录后选择角色即可。";
    guide.TextTips = "优惠随时可能结束";
    guide.ForwardText = "去看看";
    guide.JumpUrl = "https://pay.example/discounts";
  });
}

static void TellPrize(GameServer& server) {
  Tell<net::CSNotifyDaoKePrizeConfig>(server, [](auto& told) {
    told.ActivityID = kPrize;
    told.EntryName = "试玩";
    told.EntryIcon = "gift";
    told.PageUrl = told.OldSdkPageUrl = "https://pay.example/prize";
  });
}

void Page_discounts(GameServer& server) {
  for (uint32_t activity : {kGuide, kPrize}) server.OpenActivity(activity, 7);
  server.Gm("prize", [&server](const GmWords&) { TellPrize(server); });
  server.Gm("discounts", [&server](const GmWords&) { TellDiscounts(server); });
}

}  // namespace stand_in
