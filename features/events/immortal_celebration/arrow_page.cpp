// Arrows are shot at a target. The server says which ring they hit; what all of them score opens boxes.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/format.h"
#include "core/util/vq_zunda_util.h"
#include "engine/motion/tween.h"
#include "features/events/immortal_celebration/pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/celebration.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

namespace {
// How a score is shown: between which radii the arrow lands, and the effects on the target, at the arrow, and over
// all. The highest score is the middle.
struct Ring {
  float Inner = 0, Outer = 0;
  uint32_t Target = 0, Score = 0, All = 0;
};
constexpr Ring kRings[] = {{144.6f, 152, 488, 494},
                           {114.8f, 122.6f, 489, 495},
                           {74.2f, 91.5f, 490, 496},
                           {33.5f, 50, 491, 497},
                           {0, 0, 492, 498, 493}};
Ring RingOf(uint32_t score) { return score >= 1 && score <= std::size(kRings) ? kRings[score - 1] : Ring{}; }

// A random point of the ring: no part of its area is likelier than others.
Vec2 PointOn(const Ring& ring) {
  const float angle = VqZundaUtil::RandomRangeFloat(0, 2 * std::numbers::pi_v<float>);
  const float square = VqZundaUtil::RandomRangeFloat(ring.Inner * ring.Inner, ring.Outer * ring.Outer);
  return {std::cos(angle) * std::sqrt(square), std::sin(angle) * std::sqrt(square)};
}
}  // namespace

void ShotArrowPage::BindMemberProperty() {
  constexpr uint32_t kTarget = 5, kDart = 4;
  UISys::Mgr().SetPaid(m_btnShot->GetNode(), true);
  m_boxes = CreateWidget<BoxStrip>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [](int32_t place) {
    const auto& box = ImmortalCelebrationData().ArcheryCfg->RewardCfgList[static_cast<size_t>(place)];
    ImmortalCelebrationNetMgr::Instance().SendActArcheryAwardReq(box->ScoreCnt);
  });
  m_spineTarget = CreateUISpine(*this, kTarget, m_tfBg);
  m_spineDart = CreateUISpine(*this, kDart, m_tfTarget);
  if (m_spineDart) m_spineDart->Show(false);  // hidden until the first shot
}
void ShotArrowPage::RegisterEvent() {
  AddUIEvent<&ShotArrowPage::Refresh>(IImmortalCelebrationUI_Event::OnImmortalCelebrationArcheryDataChanged);
  AddUIEvent<&ShotArrowPage::RefreshArrowCount>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&ShotArrowPage::StartShotArrowAnimation>(IImmortalCelebrationUI_Event::StartShotArrowAnimation);
}
// Shows what a shot has won, even if the player doesn't wait for it.
void ShotArrowPage::OnDestroy() {
  if (m_shot) ShowRewardUI();
}
// Takes the effects away: they would burst again when the player comes back.
void ShotArrowPage::OnHidden() {
  for (auto& [id, effect] : m_effDic) {
    if (effect) effect->SetActive(false);
  }
}

// --- what it shows

void ShotArrowPage::Refresh() {
  if (!ImmortalCelebrationData().ArcheryCfg || !ImmortalCelebrationData().ArcheryData) return;
  RefreshProgress();
  RefreshArrowCount();
}
// The strip shows the first box that can be taken, or how far the player has come.
void ShotArrowPage::RefreshProgress() {
  const uint32_t score = ImmortalCelebrationData().ArcheryData->Score;
  m_textProgressCnt->SetText(Format("{0}", score));
  std::vector<BoxBar::Box> boxes;
  int32_t reached = 0, claimable = -1;
  for (const auto& entry : Entries(ImmortalCelebrationData().ArcheryCfg->RewardCfgList,
                                   ImmortalCelebrationData().ArcheryCfg->RewardCfgCnt)) {
    const bool isReached = score >= entry->ScoreCnt,
               isTaken = ImmortalCelebrationData().IsScoreGotReward(entry->ScoreCnt);
    if (isReached && !isTaken && claimable < 0) claimable = static_cast<int32_t>(boxes.size());
    reached += isReached;
    const BoxBar::State state = BoxBar::StateOf(isReached, isTaken);
    boxes.push_back({.Needed = static_cast<int32_t>(entry->ScoreCnt),
                     .Is = state,
                     .Rewards = entry->BootyAwardList,
                     .Picture = BoxBar::PictureOf(entry->BoxIcon, state),
                     .Shines = true,
                     .MovingFrame = true});
  }
  m_boxes->Show(static_cast<int32_t>(score), std::move(boxes), claimable < 0 ? reached : claimable);
}
void ShotArrowPage::RefreshArrowCount() {
  constexpr int32_t kOwned = 21002032;
  if (!ImmortalCelebrationData().ArcheryCfg) return;
  const uint32_t arrow = ImmortalCelebrationData().ArcheryCfg->ArcheryType;
  m_textBtnNum->SetText(Format("x{0}", ImmortalCelebrationData().ArcheryCfg->ArcheryCount));
  const auto item = ItemConfigDataMgr::GetItemConfig(arrow);
  if (!item) return;
  m_textArrowCount->SetText(G::R(kOwned, item->ItemName(), ActorHelper::GetItemCountByItemId(arrow)));
  UISpriteHelper::SetSprite(m_imgBtnIcon, item->IconName());
}

// --- a shot

void ShotArrowPage::OnClickShotBtn() {
  constexpr int32_t kTooFew = 21003006;
  if (m_shot || !ImmortalCelebrationData().ArcheryCfg) return;
  if (!ActorHelper::CheckItemEnough(ImmortalCelebrationData().ArcheryCfg->ArcheryType,
                                    ImmortalCelebrationData().ArcheryCfg->ArcheryCount, false)) {
    return ShowTip(kTooFew);
  }
  ImmortalCelebrationNetMgr::Instance().SendActArcheryReq();
}

void ShotArrowPage::StartShotArrowAnimation() {
  constexpr float kHitsAfter = 0.1f, kRewardAfter = 0.8f, kNear = 3;
  if (m_shot) ShowRewardUI();  // shows the prizes of the shot before
  m_shot = ImmortalCelebrationData().LastShot;
  const Vec2 point = PointOn(RingOf(m_shot->Score));
  m_tfScoreEffNode->SetPosition({point.x, point.y, 0});
  if (m_spineDart) {
    m_spineDart->Show(true);
    m_spineDart->ChangeSpineLocalPos(point.x, point.y, 0);
    m_spineDart->SetSpineAnimation("shot", false, true);
    m_spineDart->ChangeSpineScale(kNear);  // it flies in from where the player stands
    Tween::Scale(m_spineDart->m_goSpineModel.Get(), {1, 1, 1}, kHitsAfter).Start();
  }
  m_targetAnimaTime = After<&ShotArrowPage::StartAniamTarget>("ShotArrowPage", kHitsAfter);
  m_rewardTime = After<&ShotArrowPage::ShowRewardUI>("ShotArrowPage", kRewardAfter);
}
void ShotArrowPage::StartAniamTarget() {
  const Ring ring = RingOf(m_shot->Score);
  const auto play = [this](uint32_t effect, Handle<Node> parent) {
    if (effect != 0) Replay(m_effDic[effect], effect, parent);
  };
  play(ring.Target, m_tfTargetEffNode);
  play(ring.Score, m_tfScoreEffNode);
  play(ring.All, m_tfEffGo);
  if (m_spineTarget) m_spineTarget->SetSpineAnimation("shot", false, true);
}
void ShotArrowPage::ShowRewardUI() {
  EndTimer(m_targetAnimaTime);
  EndTimer(m_rewardTime);
  const auto shot = std::exchange(m_shot, nullptr);
  OnHidden();
  if (m_spineDart) m_spineDart->SetSpineAnimation("idle", true);
  GameEvent::Get<ICommUI>().ShowGetRewardUI(shot->BootyAwardList, true);
}
