/*
 * Works out which buffs are running for a player and shows them as a strip of icons and as a
 * balloon with details. BuffsOf makes the selection for both, from the player's own guard data or
 * from another role's public data. Strip and balloon keep the view they were given, so that a
 * refresh can ask for the same selection again, and the balloon takes its view from the tapped
 * icon.
 */
#include "features/farm/guard/buffs.h"

#include <algorithm>

#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/entries.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_state.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/countdown.h"

namespace {
constexpr auto kAll = FarmBuffType::STEALL_ITEM_BUFF_TYPE_NONE;
constexpr auto kArrest = FarmBuffType::STEALL_ITEM_BUFF_TYPE_ARRESTED;
uint32_t Now() { return static_cast<uint32_t>(TimeUtil::GetServerSeconds()); }

List<HomeGuardData::Item> InUse(uint64_t role) {
  // The player's own items are in HomeData itself. Public data of another role may be absent, and
  // that gives an empty list, so callers need no check.
  if (role == 0) return HomeData().m_guardData.GetItemUseList();
  const auto guard = HomeData().GetRoleGuardPubDataById(role);
  return guard ? Entries(guard->ItemUseList, guard->ItemUseCnt) : List<HomeGuardData::Item>();
}
}  // namespace

// A row with neither a count nor a time is put here as well, so its item works only while
// ItemEndCnt isn't 0.
bool CountsByUses(const ResDef::HomeStealItemConfig& row) { return row.ValidCnt != 0 || row.ValidTime < 1; }

List<FarmBuff> BuffsOf(const FarmBuffView& view) {
  List<FarmBuff> buffs;
  for (const auto& item : InUse(view.Role)) {
    const auto row = HomeTables().GetStealItemConfig(static_cast<uint32_t>(item->ItemID));
    if (!row || (view.Type != kAll && row->BuffType != static_cast<uint8_t>(view.Type))) continue;
    const bool byUses = CountsByUses(*row);
    // An item is over in the very second of its end: with ItemEndTime 1000 it is kept at 999 and
    // left out at 1000. Counted items get Until 0 below, which tells the strip and the balloon
    // that no clock runs for them.
    if (byUses ? item->ItemEndCnt == 0 : item->ItemEndTime <= Now()) continue;
    buffs.push_back({row, byUses ? 0 : item->ItemEndTime, item->ItemEndCnt});
  }
  const auto& arrests = HomeTables().GetStealItemCfgByType(static_cast<uint8_t>(kArrest));
  // An arrest isn't a used item, so a buff is made up for it from the first table row of its type.
  // It comes last, ignores the type filter, and needs Role 0 because CatchFreeTime is the player's
  // own.
  if (view.WithArrest && view.Role == 0 && HomeData().IsSelfArrested() && !arrests.empty()) {
    buffs.push_back({arrests.front(), HomeData().CatchFreeTime()});
  }
  return buffs;
}

// --- the strip

void HomeStealUsingItem::InitItem(const FarmBuff& buff, const FarmBuffView& view) {
  m_view = view;
  UISpriteHelper::SetSprite(m_imgIcon, buff.Row->Icon);
}
void HomeStealUsingItem::OnTapped(Handle<HomeStealUsingItem>) {
  GameEvent::Get<IHomeUI>().OnClickHomeStealUsingItem(this);
}

void HomeStealUsingItemListWidget::RegisterEvent() {
  AddUIEvent<&HomeStealUsingItemListWidget::Refresh>(IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&HomeStealUsingItemListWidget::Refresh>(IHomeUI_Event::OnSelfArrestedDataChange);
}
void HomeStealUsingItemListWidget::InitWidget(const FarmBuffView& view) {
  m_view = view;
  // This must be cleared before the loop, or an end that has already passed would win each
  // std::min and OnUpdate would refresh on every frame.
  m_firstEnd = 0;
  ShowAll(m_icons, BuffsOf(view), m_tfIcons, [&](auto& icon, auto& buff) {
    icon.InitItem(buff, view);
    const uint32_t end = buff.Until;
    // Ends of 0, 500 and 300 leave 0, then 500, then 300: buffs without a clock don't count.
    if (end != 0) m_firstEnd = m_firstEnd == 0 ? end : std::min(m_firstEnd, end);
  });
}
void HomeStealUsingItemListWidget::OnUpdate() {
  // The test matches the one in BuffsOf, so an item whose end has come is dropped by the very
  // refresh that it causes.
  if (m_firstEnd != 0 && m_firstEnd <= Now()) Refresh();
}

// --- the balloon

void HomeStealUseItemTipsUIItem::InitItem(const FarmBuff& buff, bool isLast) {
  constexpr int32_t kUsesLeft = 21210105;
  UISpriteHelper::SetSprite(m_imgIcon, buff.Row->Icon);
  m_textDesc->SetText(buff.Row->EffectDesc);
  m_goLine->SetActive(!isLast);
  m_btnTrigger->SetActive(buff.Row->BuffType == static_cast<uint8_t>(kArrest));
  Countdown::Show(m_textLeft, buff.Until,
                  [](int32_t left) { return TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType); });
  // This follows the countdown because both write to the same text, and a counted buff has to end
  // up with its uses.
  if (buff.Until == 0) m_textLeft->SetText(G::R(kUsesLeft, buff.UsesLeft));
}
void HomeStealUseItemTipsUIItem::OnClickTriggerBtn() { GameEvent::Get<IHomeUI>().ShowHomeArrestedUI(); }

void HomeStealUseItemTipsUI::RegisterEvent() {
  AddUIEvent<&HomeStealUseItemTipsUI::Refresh>(IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&HomeStealUseItemTipsUI::Refresh>(IHomeUI_Event::OnSelfArrestedDataChange);
  // The view may belong to another role, so changes of a friend's data count as well.
  AddUIEvent<&HomeStealUseItemTipsUI::Refresh>(IHomeUI_Event::OnHomeFriendDataChange);
}

void HomeStealUseItemTipsUI::InitUI(const HomeStealUsingItem& tapped) {
  constexpr float kLeft = 15, kAway = 40, kLeftmost = -370, kRightmost = -100;
  m_view = tapped.View();
  // The icon sits elsewhere in the tree, so its place is turned into this window's own space. An x
  // of -200 gives -215, while -50 gives -65 and is held at -100.
  const Vec3 at = m_go->World().Inverse(tapped.m_go->WorldPosition());
  const float y = m_view.IsTop ? at.y - kAway : at.y + kAway;
  m_rectPos->SetPosition({std::clamp(at.x - kLeft, kLeftmost, kRightmost), y, 0});
  // The pivot is on the edge next to the icon, so more rows make the balloon grow away from it.
  m_tfContent->GetRect()->Pivot = {0, m_view.IsTop ? 1.0f : 0.0f};
  Refresh();
}

void HomeStealUseItemTipsUI::Refresh() {
  const List<FarmBuff> buffs = BuffsOf(m_view);
  // This also closes the balloon when its last buff ends between the tap and InitUI.
  if (buffs.empty()) return Close();
  ShowAll(m_rows, buffs, m_tfContent, m_itemEffect,
          [&](auto& row, auto& buff, int32_t place) { row.InitItem(buff, place + 1 == buffs.Count()); });
}
