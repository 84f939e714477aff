// The shared rows, tiles and boxes in their states, one below the other.
#include "game/net/proto_util.h"
#include "game/text/time_util.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/gift/gift_tile.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/ranking/rank_row.h"
#include "ui/roulette/spin_buttons.h"
#include "ui/roulette/spin_cells.h"

namespace {
// Makes a list of sample rewards that differ in id and number: the first is 20 of 3001, the second
// 40 of 3002. It writes into slots that the new list already has, so `count` must not exceed them.
Ref<net::CSBootyAwardList> Rewards(int32_t count) {
  auto list = ProtoUtil::New<net::CSBootyAwardList>();
  for (int32_t i = 0; i < count; ++i) {
    // The count grows along with the slot that is taken, so the two can't disagree.
    net::CSBootyAwardItem& item = *list->AwardItem[static_cast<size_t>(list->AwardItemCnt++)];
    item.AwardItemType = 1;
    item.AwardItemID = 3001 + i;
    item.AwardItemCnt = 20 * (i + 1);
  }
  return list;
}

// Widgets below each other, as wide as the window's text.
struct Places {
  explicit Places(CommonRuleUI& window, std::string_view title) : Window(window) {
    // The text is nothing but line breaks: it makes room for the widgets without any words behind
    // them.
    window.InitContent(std::string(title), std::string(18, '\n'));
  }
  // Makes a widget and puts it below the one before. Y is the upper edge of what is still free:
  // from 390, a height of 172 puts the middle at 304 and leaves 218 for the next. `height` is only
  // the room that is set aside; the widget keeps its own.
  template <class T>
  T& Next(float height) {
    Handle<T> widget = Window.CreateWidgetByType<T>();
    Rect& rect = *widget->m_go->GetRect();
    // Has to be read before the anchors change. For a widget that stretches, SizeDelta is only the
    // difference to its parent and no width, so it gets 620.
    float width = rect.AnchorMin.x == rect.AnchorMax.x ? rect.SizeDelta.x : 620;
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0.5f, 0.5f};
    rect.SizeDelta = {width, rect.SizeDelta.y};
    rect.Anchored = {0, Y - height / 2};
    Y -= height;
    return *widget;
  }
  CommonRuleUI& Window;
  float Y = 390;
};

// Shows a row in four of its states, with a bar of boxes below. All rows get the same data apart
// from state and title, so what differs between them comes from ClaimRow.
void ShowClaims(CommonRuleUI& window) {
  Places place(window, "ClaimRow");
  auto bar = [&](ClaimData::State state, const char* title) {
    ClaimRow& row = place.Next<ClaimRow>(172);
    // Does nothing when tapped, but without it the open row would have no button.
    row.OnGo = Delegate<void()>::Fn(&row, [] {});
    row.Show({.Is = state,
              .Title = title,
              .Progress = "3/5",
              .Why = "已过期",
              .Now = 3,
              .Needed = 5,
              .Rewards = Rewards(3),
              .MovingFrame = true,
              .GlowsReady = true,
              .MarksTaken = true});
  };
  bar(ClaimData::Open, "合并植物五次");
  bar(ClaimData::CanClaim, "Win five battles with a sunflower");
  bar(ClaimData::Claimed, "登录游戏");
  bar(ClaimData::Missed, "第三天");
  // Boxes without rewards or places: they stand at the quarters as an open wooden chest, then
  // iron, gold and royal. 50 lies between the second mark and the third, so the bar ends between
  // those two boxes.
  place.Next<BoxBar>(130).Show(50, {{20, BoxBar::Claimed}, {40, BoxBar::CanClaim}, {60}, {100}});
}

void ShowBoxes(CommonRuleUI& window) {
  using Box = BoxBar::Box;
  Places place(window, "BoxBar");
  // Four boxes at 20, 40, 60 and 80: one claimed, one claimable, two ahead. The states are fixed
  // and don't follow the bar's value, so a bar of 80 still has two boxes ahead.
  const auto boxes = [](Box::Looks looks, bool shines, const char* words) {
    std::vector<Box> all;
    for (int32_t i = 1; i <= 4; ++i) {
      all.push_back({.Needed = i * 20,
                     .Is = i == 1   ? BoxBar::Claimed
                           : i == 2 ? BoxBar::CanClaim
                                    : BoxBar::Ahead,
                     .Rewards = Rewards(i == 4 ? 2 : 1),
                     .Shows = looks,
                     .Words = *words ? Format(words, i * 20) : "",
                     .WordsColor = shines && i > 2 ? "bc9e85"_rgb : kNoColor,
                     .Shines = shines});
    }
    return all;
  };
  place.Next<BoxBar>(150).Show(40, boxes(Box::Chest, false, ""));
  place.Next<BoxBar>(150).Show(40, boxes(Box::Chest, true, "{0}次"));
  // 55 lies between two marks, while the 80 below reaches the last one and fills the bar to its
  // end.
  place.Next<BoxBar>(150).Show(55, boxes(Box::OnlyReward, false, ""));
  place.Next<BoxBar>(150).Show(80, boxes(Box::FirstReward, false, "累计{0}天"));
}

void ShowOffers(CommonRuleUI& window) {
  Places place(window, "GiftTile");
  // One offer serves three tiles, and its changes add up: the second is for money, and the third
  // is that same offer with all 3 of its limit bought.
  GiftOffer offer{.How = GiftOffer::Currency,
                  .PayId = 3,
                  .Price = 300,
                  .Limit = 3,
                  .Former = 375,
                  .Discount = 8,
                  .Title = "园丁礼包",
                  .Left = "剩余：3",
                  .Badge = "首购+60",
                  .Rewards = Rewards(4),
                  .MovingFrame = true};
  place.Next<GiftTile>(178).Show(offer);
  offer.How = GiftOffer::Money;
  offer.PayId = 12;
  place.Next<GiftTile>(178).Show(offer);
  offer.Bought = 3;
  place.Next<GiftTile>(178).Show(offer);
  auto role = ProtoUtil::New<net::CSRoleBaseShowData>();
  role->RoleName = "向日葵 Ada";
  role->Sex = 2;
  role->Level = 42;
  place.Next<RankRow>(140).Show({.Place = 1, .Players = {role}, .Value = "128,500", .ValueIcon = "battle"});
  // The same role stands in twice for a row with two players.
  place.Next<RankRow>(140).Show({.Place = 14, .Players = {role, role}, .Value = "9,300", .IsOwn = true});
  // Nothing but a place: how a row looks when nobody holds it.
  place.Next<RankRow>(140).Show({.Place = 15});
  place.Next<RankRow>(140).Show({.Place = 4,
                                 .Name = "向日葵联盟",
                                 .League = RankedLeague{.Flag = 2, .Totem = 3, .Level = 5},
                                 .Second = "成员：30",
                                 .Value = "12.5万",
                                 .Gain = "200",
                                 .GainIcon = "diamond"});
}

void ShowSpins(CommonRuleUI& window) {
  Places place(window, "SpinCell, SpinButtons");
  for (int32_t i = 0; i < 4; ++i) {
    SpinCell& cell = place.Next<SpinCell>(150);
    // Each cell tries one thing alone: the first is plain, the second and third set one flag each,
    // the fourth is lit.
    cell.Show({Rewards(1)->AwardItem[0], i == 1, i == 2});
    cell.SetLit(i == 3);
  }
  SpinButtons& buttons = place.Next<SpinButtons>(170);
  // The free spin is set an hour after the server's present time, so it still lies ahead whenever
  // the sample is opened.
  buttons.Show({.Item = 3001,
                .OneText = "召唤一次",
                .ManyText = "召唤十次",
                .HasFree = true,
                .FreeAt = static_cast<uint32_t>(TimeUtil::GetServerSeconds()) + 3600});
}

// Each entry pairs a name with a function that fills a CommonRuleUI. A new sample needs such a
// function and a line here.
const WindowSample kSamples[] = {
    {"CommonRuleUI/claims", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowClaims); }},
    {"CommonRuleUI/boxes", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowBoxes); }},
    {"CommonRuleUI/offers", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowOffers); }},
    {"CommonRuleUI/spins", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowSpins); }},
};
}  // namespace
