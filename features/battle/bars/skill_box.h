// A player who doesn't want to see the window of a skill box gets its skills at once: stars fly from the box to
// the hero, and the names of the skills rise above him. Everybody's are seen.
#pragma once

#include <set>

#include "core/assets/anim_curve.h"
#include "engine/scene/component_type.h"
#include "features/battle/bars/battle_bars_ui.h"
#include "features/battle/bars/over_actor.h"
#include "ui/effect/ui_effect_go.h"

class CanvasGroup;
namespace BattleCore {
struct LearnSkillBoxParam;
}

// Seconds, and lengths in units of the user interface; set in the layout.
class PlayerGetSkilBoxAnimData : public Component {
 public:
  static void Fields(auto&& visit) {
    using D = PlayerGetSkilBoxAnimData;
    visit(Field{"interval", &D::MinIntervalTime}, Field{"time", &D::SkillItemAnimTime},
          Field{"fadeIn", &D::SkillItemFadeInTime}, Field{"fadeOut", &D::SkillItemFadeOutTime},
          Field{"rise", &D::SkillItemMoveDistance}, Field{"fly1", &D::Fly1Delay}, Field{"fly2", &D::Fly2Delay},
          Field{"fly3", &D::Fly3Delay}, Field{"far", &D::MaxDistance}, Field{"farTime", &D::MaxDistanceTime},
          Field{"near", &D::MinDistance}, Field{"nearTime", &D::MinDistanceTime},
          Field{"end", &D::DelayFlyEndTime}, Field{"ahead", &D::AheadStartRolTime},
          Field{"spread", &D::StarOffset}, Field{"spreadFrom", &D::MaxStarOffsetAdjust},
          Field{"spreadRate", &D::MaxStarOffsetAdjustRate}, Field{"boom", &D::BoomEffectInterval},
          Field{"above", &D::StartHeight}, Field{"scale", &D::ScaleCurve});
  }
  float MinIntervalTime = 0, SkillItemAnimTime = 0, SkillItemFadeInTime = 0, SkillItemFadeOutTime = 0;
  float SkillItemMoveDistance = 0, Fly1Delay = 0, Fly2Delay = 0, Fly3Delay = 0;
  float MaxDistance = 0, MaxDistanceTime = 0, MinDistance = 0, MinDistanceTime = 0;  // how long the stars fly
  float DelayFlyEndTime = 0, AheadStartRolTime = 0, BoomEffectInterval = 0, StartHeight = 0;
  float StarOffset = 0, MaxStarOffsetAdjust = 0, MaxStarOffsetAdjustRate = 0;  // between the stars
  AnimationCurve ScaleCurve;

  float LinaerTime(float distance) const;
  float DelayOf(int32_t star) const { return star == 0 ? Fly1Delay : star == 1 ? Fly2Delay : Fly3Delay; }
};

// The name of a skill, which rises and fades.
struct SkillBoxItemWidget : Bound<SkillBoxItemWidget, SkillBoxItemWidgetView, UIWindowWidget> {
  void OnCreate() override;
  void Init(uint32_t buildId, double triggerTime);
  void UpdateAnim(const PlayerGetSkilBoxAnimData& anim, Vec3 from);
  bool IsAnimDone() const { return m_isAnimDone; }

 private:
  Handle<CanvasGroup> m_canvasGroup;
  bool m_isAnimDone = true;
  double m_triggerTime = 0;
  float m_runTime = 0;
};

struct PlayerGetSkillBoxWidget : Bound<PlayerGetSkillBoxWidget, PlayerGetSkillBoxWidgetView, UIWindowWidget> {
  void BindMemberProperty() override { m_animData = m_go->Get<PlayerGetSkilBoxAnimData>(); }
  void RegisterEvent() override;
  void InitData(GameActor& actor);
  void Refresh();  // once a frame

 private:
  struct Box {
    uint32_t gid = 0;
    std::vector<uint32_t> builds{};
    std::optional<Vec3> place{};  // where the box lay on the field
  };
  void OnShowGetSkillBoxSkipAnim(const BattleCore::LearnSkillBoxParam* box);
  static Routine Skip(PlayerGetSkillBoxWidget* self, Box box);
  static Routine Fly(PlayerGetSkillBoxWidget* self, Box box);
  bool IsAlive() const { return m_gameActor && !m_gameActor->Entity().IsDied(); }
  void StartLabels(const std::vector<uint32_t>& builds);
  void Boom();
  Vec3 PlayerPoint() const;
  Vec3 StarPlace(int32_t star, int32_t count, Vec3 from, Vec3 to) const;

  Handle<PlayerGetSkilBoxAnimData> m_animData;
  Handle<GameActor> m_gameActor;
  std::vector<Handle<SkillBoxItemWidget>> m_labels;
  double m_lastSkillTriggerTime = 0;
  std::set<uint32_t> m_playedGId;
};
