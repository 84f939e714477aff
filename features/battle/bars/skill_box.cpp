/*
 * Shows what a player gets from a skill box without opening its window. The event starts Skip,
 * which waits a frame, learns the skills if the actor is the player's own, and then starts Fly, or
 * names and burst at once when the box has no place. Fly moves the stars and sets off names and
 * bursts shortly before the first one lands. StartLabels only books a start time for each name;
 * Refresh is what animates them. InitData must have set the actor, or events are dropped.
 */
#include "features/battle/bars/skill_box.h"

#include <algorithm>

#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "config/rows/build.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

namespace {

constexpr int32_t kMostStars = 3;

// Start, target and distances of a flight are all measured in the parent's local space, so both
// ends must be converted with the same parent.
Vec3 Below(const Node& parent, Vec3 fieldPlace) {
  return ScreenToLocal(parent, UISys::Instance().WorldCamera->WorldToScreen(fieldPlace));
}

}  // namespace

float PlayerGetSkilBoxAnimData::LinaerTime(float distance) const {
  // With distances 100 to 500 and times 0.2 to 0.6, a flight of 300 is halfway and takes 0.4. If
  // both limits are equal, one of these two returns is taken and nothing is divided by zero.
  if (distance >= MaxDistance) return MaxDistanceTime;
  if (distance < MinDistance) return MinDistanceTime;
  const float part = (distance - MinDistance) / (MaxDistance - MinDistance);
  return MinDistanceTime + part * (MaxDistanceTime - MinDistanceTime);
}

// --- Names

void SkillBoxItemWidget::OnCreate() {
  m_canvasGroup = &m_go->GetOrAdd<CanvasGroup>();
  m_canvasGroup->Alpha = 0;
}

void SkillBoxItemWidget::Init(uint32_t buildId, double triggerTime) {
  const auto build = SkillConfigMgr::Instance().GetBuildConfig(buildId);
  // An unknown build leaves the label marked as done, so it stays free for the next name.
  if (!build) return;
  UISpriteHelper::SetSprite(m_imgIcon, build->Icon);
  m_textName->SetText(build->Name);
  m_isAnimDone = false;
  m_triggerTime = triggerTime;
  m_canvasGroup->Alpha = m_runTime = 0;
}

void SkillBoxItemWidget::UpdateAnim(const PlayerGetSkilBoxAnimData& anim, Vec3 from) {
  const float total = anim.SkillItemAnimTime, fadesFrom = total - anim.SkillItemFadeOutTime;
  if (m_isAnimDone || Clock::Time() < m_triggerTime) return;
  // A fade-in time of 0 never enters this branch, which keeps the division sound.
  if (m_runTime < anim.SkillItemFadeInTime) {
    m_canvasGroup->Alpha = m_runTime / anim.SkillItemFadeInTime;
  } else {
    // For a total of 1.5 and a fade-out of 0.5, fading starts at 1.0: before that the value is
    // above 1 and is clamped, at 1.25 the alpha is 0.5.
    m_canvasGroup->Alpha = std::clamp(1 - (m_runTime - fadesFrom) / anim.SkillItemFadeOutTime, 0.0f, 1.0f);
  }
  const float scale = anim.ScaleCurve.Evaluate(m_runTime);
  m_go->Scale = {scale, scale, scale};
  m_go->SetPosition(from + Vec3(0, m_runTime / total * anim.SkillItemMoveDistance, 0));
  m_runTime += Clock::Delta();
  if (m_runTime < total) return;
  // The last step drawn may still have been partly visible, as frames seldom end exactly at the
  // total.
  m_canvasGroup->Alpha = 0;
  m_isAnimDone = true;
}

// --- The box

void PlayerGetSkillBoxWidget::RegisterEvent() {
  AddUIEvent<&PlayerGetSkillBoxWidget::OnShowGetSkillBoxSkipAnim>(
      IBattleLogicEvent_Event::OnShowGetSkillBoxSkipAnim);
}

// A stage that is fought again numbers its boxes as before.
void PlayerGetSkillBoxWidget::InitData(GameActor& actor) {
  // The same actor handed in again keeps the set, so its boxes aren't played twice.
  if (m_gameActor != &actor) m_playedGId.clear();
  m_gameActor = &actor;
}

void PlayerGetSkillBoxWidget::OnShowGetSkillBoxSkipAnim(const BattleCore::LearnSkillBoxParam* box) {
  if (!box || !m_gameActor || m_gameActor->Entity().OwnPlayer->PlayerID != box->playerId) return;
  // The coroutine runs on after this handler has returned, so it gets copies and not the event's
  // pointer.
  Box shown{.gid = box->Data.GID, .builds = {box->Data.BuildIDs.begin(), box->Data.BuildIDs.end()}};
  if (box->HasPosData) shown.place = BattleCoreUtil::ToPlace(box->Pos);
  StartCoroutine("SkillBoxSkipAmin", Skip(this, std::move(shown)));
}

// Each player numbers his boxes by himself, so every client takes only the box of its own player.
Routine PlayerGetSkillBoxWidget::Skip(PlayerGetSkillBoxWidget* self, Box box) {
  co_await NextFrame();
  const BattleCoreSys& battle = ShownBattle();
  if (battle.CurrentBattle() && battle.IsCurrBattleFinish()) co_return;
  // Learning stands before the tests for death and for repeats, because these may only suppress
  // the show, not the skills.
  if (self->m_gameActor && self->m_gameActor->IsSelf()) ShownBattle().LearnAllRandomSkill(box.gid);
  // The id is noted only while the actor lives, so a box that came during his death doesn't count
  // as played.
  if (!self->IsAlive() || !self->m_playedGId.insert(box.gid).second) co_return;
  if (box.place) {
    self->StartCoroutine("SkillBoxFly", Fly(self, std::move(box)));
  } else {
    self->StartLabels(box.builds);
    self->Boom();
  }
}

Vec3 PlayerGetSkillBoxWidget::PlayerPoint() const {
  constexpr float kAboveFeet = 0.55f;
  return m_gameActor->DisplayRoot().WorldPosition() + Vec3(0, 0, kAboveFeet);
}

void PlayerGetSkillBoxWidget::Boom() {
  if (!IsAlive()) return;
  for (uint32_t effect : {EffectSkillBoxBoomUp, EffectSkillBoxBoomDown}) {
    EffectSys::Instance().CreateWorldPosEffect(EffectSys::CommonEffect(effect), PlayerPoint());
  }
}

// The places of two skills side by side, or of three in a triangle that points back to the box.
Vec3 PlayerGetSkillBoxWidget::StarPlace(int32_t star, int32_t count, Vec3 from, Vec3 to) const {
  const float distance = (to - from).Length();
  // The side vector is forward turned by a quarter within the plane. Flying from (0, 0) to (0,
  // 100) with 20 apart, two stars start at (20, 10) and (-20, 10), three at (0, 0), (20, 20) and
  // (-20, 20).
  const Vec3 forward = Normalized(to - from), side(forward.y, -forward.x, 0);
  // On short flights the spread shrinks with the distance: at a rate of 0.2, a distance of 40
  // gives 8.
  const float apart = distance < m_animData->MaxStarOffsetAdjust ? m_animData->MaxStarOffsetAdjustRate * distance
                                                                 : m_animData->StarOffset;
  if (count < kMostStars) return from + forward * (apart / 2) + side * (star == 0 ? apart : -apart);
  return star == 0 ? from : from + forward * apart + side * (star == 1 ? apart : -apart);
}

Routine PlayerGetSkillBoxWidget::Fly(PlayerGetSkillBoxWidget* self, Box box) {
  const PlayerGetSkilBoxAnimData& anim = *self->m_animData;
  const Vec3 from = Below(*self->m_tfFlyGoldParent, *box.place),
             to = Below(*self->m_tfFlyGoldParent, self->PlayerPoint());
  // At most three stars fly, yet StartLabels gets the whole list, so further skills still show
  // their names.
  const int32_t count = std::min(static_cast<int32_t>(box.builds.size()), kMostStars);
  const float flight = anim.LinaerTime((to - from).Length()), arrival = flight - anim.AheadStartRolTime;
  // With delays of 0, 0.1 and 0.2, a flight of 0.5 and 0.3 at the end, the loop lasts 1.0. The
  // last star thus has time to land and be destroyed.
  const float end = anim.DelayOf(std::max(count - 1, 0)) + flight + anim.DelayFlyEndTime;
  const double start = Clock::Time();
  Handle<UIEffectGo> stars[kMostStars];
  int32_t begun = 0, booms = 0;
  bool areNamed = false;
  for (float time = 0; time <= end; time = static_cast<float>(Clock::Time() - start)) {
    for (int32_t i = 0; i < count; ++i) {
      const float flown = time - anim.DelayOf(i);
      // As begun only grows, a star that has landed and been destroyed isn't created again.
      if (i == begun && flown >= 0) {
        stars[begun++] = self->CreateUIEffect(EffectSkillBoxFlyStart, self->m_tfFlyGoldParent);
      }
      if (!stars[i]) continue;
      if (flown > flight) {
        self->DestroyUIEffect(std::exchange(stars[i], nullptr));
        continue;
      }
      // The target is fixed when the flight begins, so stars don't chase a walking hero, while
      // Boom asks for his place anew.
      const Vec3 first = self->StarPlace(i, count, from, to);
      stars[i]->GetNode()->SetPosition(first + (to - first) * std::clamp(flown / flight, 0.0f, 1.0f));
    }
    // The time must be tested first: the exchange would otherwise mark the names as started in the
    // first frame.
    if (time >= arrival && !std::exchange(areNamed, true)) self->StartLabels(box.builds);
    // One burst for each star, an interval apart. After a slow frame the overdue ones follow at
    // one per frame.
    if (booms < count && time >= arrival + anim.BoomEffectInterval * static_cast<float>(booms)) {
      ++booms;
      self->Boom();
    }
    co_await NextFrame();
  }
}

void PlayerGetSkillBoxWidget::StartLabels(const std::vector<uint32_t>& builds) {
  const double now = Clock::Time(), gap = m_animData->MinIntervalTime;
  // With a gap of 0.3, a last start at 10.0 and now 10.1, the names start at 10.3 and 10.6. Names
  // of a second box so queue behind those of the first.
  double next = std::max(now, m_lastSkillTriggerTime + gap);
  for (uint32_t build : builds) {
    // Init clears the done flag, so the next search passes this label over. A new one is made only
    // when all are busy.
    auto free = std::find_if(m_labels.begin(), m_labels.end(),
                             [](const Handle<SkillBoxItemWidget>& label) { return label->IsAnimDone(); });
    if (free == m_labels.end()) {
      free = m_labels.insert(free, CreateWidgetByPrefab<SkillBoxItemWidget>(m_itemSkill, m_tfItemSkillContent));
    }
    (*free)->Init(build, next);
    m_lastSkillTriggerTime = next;
    next += gap;
  }
}

void PlayerGetSkillBoxWidget::Refresh() {
  // While the clock stands still the names freeze where they are.
  if (!m_gameActor || Clock::Scale() <= 0) return;
  for (const Handle<SkillBoxItemWidget>& label : m_labels) {
    if (label->IsAnimDone()) continue;
    const Vec3 feet = Below(*m_tfItemSkillContent, m_gameActor->DisplayRoot().WorldPosition());
    label->UpdateAnim(*m_animData, feet + Vec3(0, m_animData->StartHeight, 0));
  }
}
