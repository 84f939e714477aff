/*
 * Draws one claimable thing from a ClaimData: its words, bar, rewards and the button or mark of
 * its state. Show sets every part anew, because a row in a list is filled again for other entries.
 * TaskData makes the ClaimData for an activity's task, with Reach for its bar.
 */
#include "ui/claim/claim_row.h"

#include <algorithm>

#include "base/format.h"
#include "proto/god_gift.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/window/ui_sys.h"

namespace {
void ShowText(Handle<Text> text, const std::string& words) {
  text->SetActive(!words.empty());
  text->SetText(words);
}
}  // namespace

void ClaimData::Reach(int64_t now, int64_t needed) {
  // The need is raised first, as the clamp wants a range that isn't upside down. 7 of 5 becomes
  // "5/5", and 0 of 0 becomes "0/1".
  needed = std::max<int64_t>(needed, 1);
  Count(std::clamp<int64_t>(now, 0, needed), needed);
}
void ClaimData::Count(int64_t now, int64_t needed) {
  // Without a need the bar stays empty but is still shown, since Needed becomes 1: 3 of 0 has the
  // words "3/0" and a bar at 0 of 1.
  Now = needed > 0 ? static_cast<float>(now) : 0;
  Needed = static_cast<float>(std::max<int64_t>(needed, 1));
  Progress = Format("{0}/{1}", now, needed);
}

void ClaimRow::Show(const ClaimData& data) {
  ShowText(m_textTitle, data.Title);
  PaintTitle(data.TitleColors);
  ShowText(m_textCost, data.Cost);
  ShowText(m_textProgress, data.Progress);

  m_sliderProgress->SetActive(data.Needed > 0);
  m_sliderProgress->Max = std::max(data.Needed, 1.0f);
  m_sliderProgress->SetValue(data.Now);

  const RewardLook look{.MovingFrame = data.MovingFrame,
                        .CanClaim = data.GlowsReady && data.Is == ClaimData::CanClaim,
                        .IsClaimed = data.MarksTaken && data.Is == ClaimData::Claimed};
  // A list of rewards goes before RewardId, which counts only when there is none.
  if (data.Rewards) {
    ShowRewards(*this, m_rewards, *data.Rewards, m_tfRewards, m_itemReward, look);
  } else {
    ShowRewards(*this, m_rewards, data.RewardId, m_tfRewards, m_itemReward, look);
  }

  // OnGo is read here, so setting it after Show brings no button.
  bool canGo = data.Is == ClaimData::Open && OnGo;
  m_btnClaim->SetActive(data.Is == ClaimData::CanClaim);
  m_btnGo->SetActive(canGo);
  UISys::Mgr().SetPaid(m_btnGo->GetNode(), canGo, data.Title);  // it leads away, and may come where he claims
  // One word serves both buttons and goes to the one in use. When it is empty, the label keeps the
  // words it has.
  if (!data.Button.empty()) (canGo ? m_textGo : m_textClaim)->SetText(data.Button);
  m_goClaimed->SetActive(data.Is == ClaimData::Claimed);
  bool isClosed = data.Is == ClaimData::Locked || data.Is == ClaimData::Missed;
  ShowText(m_textWhy, isClosed ? data.Why : "");
  m_tfRedPoint->SetActive(data.Is == ClaimData::CanClaim);
  ShowBox(data.Is);
}

void ClaimRow::PaintTitle(const ClaimData::Letters& colors) {
  m_textTitle->Tint = colors.Fill.a > 0 ? colors.Fill : m_usualTitle;
  if (colors.Outline.a > 0) return VqUIUitl::SetOutlineColor(m_textTitle->GetNode(), colors.Outline);
  // Needed for rows that had an outline in an earlier filling.
  VqUIUitl::DisableOutlineColor(m_textTitle->GetNode());
}

// A golden row has something to claim, a pale one was claimed or missed.
void ClaimRow::ShowBox(ClaimData::State state) {
  const bool isOver = state == ClaimData::Claimed || state == ClaimData::Missed;
  UISpriteHelper::SetSprite(m_go->Get<Image>(), state == ClaimData::CanClaim ? "row_news"
                                                : isOver                     ? "row_done"
                                                                             : "row");
}

ClaimData TaskData(const net::CSTaskStandardCfgEntry& config, const Ref<net::CSTaskStandardDataEntry>& state) {
  ClaimData data;
  data.Title = config.TaskDesc;
  data.Rewards = config.BootyList;
  data.Reach(state ? state->Progress : 0, config.MaxProgress);
  // The time of completion decides, not the progress: a full bar without it stays Open.
  if (!state || state->CompleteTime == 0) return data;
  data.Is = state->HaveDrawn != 0 ? ClaimData::Claimed : ClaimData::CanClaim;
  return data;
}
