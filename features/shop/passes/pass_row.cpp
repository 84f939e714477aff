/*
 * Turns one level of a pass into a row of three cells. RowOf copies out of the pass what the row
 * needs, PassRow::Show draws the level and hands each cell its part, and PassCell::Show decides
 * whether its reward can be claimed. A tap on such a reward goes back through the row's OnClaim
 * with the cell's column.
 */
#include "features/shop/passes/pass_row.h"

#include "proto/battle_pass.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"

using enum ZhanLingType;

PassRowData RowOf(const ZhanlingData& pass, const net::CSZhanLingLevelCfgEntry& level) {
  const auto cell = [&](ZhanLingType column) {
    return PassRowData::Cell{ZhanlingData::RewardsOf(level, column), pass.Owns(column),
                             pass.CheckIsGetAward(level.Level, column)};
  };
  return {.Level = level.Level,
          .IsReached = pass.ReachLv() >= level.Level,
          .IsFirst = level.Level == 1,
          .Free = cell(ZHANLING_TYPE_NORMAL),
          .Star = cell(ZHANLING_TYPE_STAR),
          .Super = cell(ZHANLING_TYPE_SUPER)};
}

void PassCell::Show(const PassRowData::Cell& cell, bool isReached, const Delegate<void()>& claim) {
  m_goLocked->SetActive(!cell.IsOwned);
  const bool hasReward = cell.Rewards && cell.Rewards->AwardItemCnt > 0;
  // All of these must hold. With the player at level 5, the star reward of level 3 stays locked
  // until he owns the column, and that of level 6 waits for the level even if he does.
  const bool canClaim = hasReward && claim && isReached && cell.IsOwned && !cell.IsClaimed;
  m_reward->Show(hasReward ? cell.Rewards->AwardItem[0] : nullptr,
                 {.MovingFrame = true, .CanClaim = canClaim, .IsClaimed = cell.IsClaimed});
  m_reward->ShowRedPoint(canClaim);
  if (canClaim) {
    // The handler takes a copy of claim, as the one passed in is a temporary of PassRow::Show and
    // is gone by the time of the tap.
    m_reward->BindClickEvent(RewardItem::Click::Fn(this, [claim](const Handle<RewardItem>&) { claim(); }));
  }
}

void PassRow::BindMemberProperty() {
  m_free = CreateWidget<PassCell>(m_itemFree);
  m_star = CreateWidget<PassCell>(m_itemStar);
  m_super = CreateWidget<PassCell>(m_itemSuper);
}
void PassRow::ShowNumber(const PassRowData& data) {
  constexpr float kOutline = 2, kNone = -1;
  m_textLevel->SetText(std::to_string(data.Level));
  const PassNumber& look = data.Number;
  if (look.Top == Color()) return;
  m_textLevel->Tint = look.Top;
  m_textLevel->OutlineColor = look.Outline;
  // Only the outline's alpha counts: 0 gives the width -1, anything else 2.
  m_textLevel->OutlineWidth = look.Outline.a != 0 ? kOutline : kNone;
  // The old gradient goes first, since a row may be shown again with one plain colour, where Top
  // equals Bottom and no new gradient is set.
  VqUIUitl::DisableGradientColor(m_textLevel->GetNode());
  if (look.Bottom != look.Top) VqUIUitl::SetGradientColor(m_textLevel->GetNode(), look.Top, look.Bottom);
}
void PassRow::Show(const PassRowData& data) {
  ShowNumber(data);
  UISpriteHelper::SetSprite(m_imgLevel, data.IsReached ? "tag_gold" : "tag_grey");
  m_imgLine->SetActive(!data.IsFirst);
  UISpriteHelper::SetSprite(m_imgLine, data.IsReached ? "bar_gold" : "bar_back");
  m_goMask->SetActive(!data.IsReached);
  const auto claim = [this](ZhanLingType column) {
    // OnClaim is read at the tap, through the row. If it is empty now, the cell gets an empty
    // delegate and so shows neither red dot nor claim.
    return OnClaim ? Delegate<void()>::Fn(this, [this, column] { OnClaim(column); }) : Delegate<void()>();
  };
  m_free->Show(data.Free, data.IsReached, claim(ZHANLING_TYPE_NORMAL));
  m_star->Show(data.Star, data.IsReached, claim(ZHANLING_TYPE_STAR));
  m_super->Show(data.Super, data.IsReached, claim(ZHANLING_TYPE_SUPER));
}
