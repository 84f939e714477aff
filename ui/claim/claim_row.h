// Something that the player can claim: a task, a day, a step of an activity. One class for rows and cards; which
// one it is says the layout: m_itemDay = ClaimCard.
//
//   row.OnClaim = Delegate<void()>::Fn(this, [id] { Request<CSTaskAwardReq>(...); });
//   row.Show({.Is = ClaimData::CanClaim, .Title = config->Desc, .Now = 3, .Needed = 3, .Rewards =
//   config->BootyList});
#pragma once

#include "ui/claim/claim_ui.h"
#include "ui/item/reward_item.h"
#include "ui/style/house.h"
#include "ui/window/ui_loop_list.h"

namespace net {
struct CSBootyAwardList;
struct CSTaskStandardCfgEntry;
struct CSTaskStandardDataEntry;
}  // namespace net

struct ClaimData {
  enum State { Open, CanClaim, Claimed, Locked, Missed };
  State Is = Open;
  // What is empty is hidden; the button has a word of its own. Why: what stands there when it is locked or missed.
  std::string Title{}, Cost{}, Progress{}, Button{}, Why{};
  float Now = 0, Needed = 0;  // the bar; none without a need
  Ref<net::CSBootyAwardList> Rewards{};
  int32_t RewardId = 0;      // in place of Rewards: a reward of the tables
  bool MovingFrame = false;  // around purple and better rewards
  bool GlowsReady = false;   // rewards glow while they can be claimed
  bool MarksTaken = false;   // and bear a mark once they were
  struct Letters {
    Color Fill = kNoColor, Outline = kNoColor;
  } TitleColors{};

  // The bar and its words: "3/5". Nothing is needed less than once, and nobody does more than that.
  void Reach(int64_t now, int64_t needed);
  // As Reach, with both numbers as they are: "7/5", or "3/0" beside an empty bar.
  void Count(int64_t now, int64_t needed);

  // For lists: what can be claimed comes first, what is claimed last.
  static constexpr int32_t Place(State state) {
    return state == CanClaim ? 0 : state == Open ? 1 : state == Claimed ? 3 : 2;
  }
};

struct ClaimRow : Bound<ClaimRow, ClaimRowView, UILoopItemWidget<ClaimRow>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_usualTitle = m_textTitle->Tint; }

  // Set these before Show. Without OnGo an open row has no button.
  Delegate<void()> OnClaim;
  Delegate<void()> OnGo;

  void Show(const ClaimData& data);
  // The moving frames of the rewards that are shown now come in softly.
  void FadeFramesIn(float seconds) {
    for (const auto& reward : m_rewards) reward->DelayShowQualityEffect(seconds);
  }

  void OnClickClaimBtn() { OnClaim(); }
  void OnClickGoBtn() { OnGo(); }

 private:
  void ShowBox(ClaimData::State state);
  void PaintTitle(const ClaimData::Letters& colors);
  std::vector<Handle<RewardItem>> m_rewards;
  Color m_usualTitle;
};
using ClaimList = UILoopListViewWidget<ClaimRow>;

// The tasks of activities (CSNotifyTaskStandardCfg). Without a state nothing has been done.
ClaimData TaskData(const net::CSTaskStandardCfgEntry& config, const Ref<net::CSTaskStandardDataEntry>& state);
inline void ShowTask(ClaimRow& row, const net::CSTaskStandardCfgEntry& config,
                     const Ref<net::CSTaskStandardDataEntry>& state) {
  row.Show(TaskData(config, state));
}
