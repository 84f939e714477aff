/*
 * Shows the single elements of a skill: effects, lines, sounds, hidden or bouncing actors and
 * texts. The MakeView functions at the end choose the class, and for effects and sounds they also
 * distinguish a cast from an element that waits for events. Views keep references to the element
 * data, which must outlive them. Those that own timers or effects end them in their destructors,
 * so destroying such a view is enough to clean up. CastSoundView and KnockOffView instead start
 * things that run on without them.
 */
#include "client/skillview/skill_element_views.h"

#include <cmath>

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "client/audio/audio_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"

using BattleCore::FP;
using BattleCore::HitWallTriggerData;
using BattleCore::SkillElemBrocast;
using BattleCore::SkillElemEffect;
using BattleCore::SkillElemKnockOff;
using BattleCore::SkillElemLineEffect;
using BattleCore::SkillElemSound;
using BattleCore::SkillHideInfo;
using BattleCore::SkillSoundPlayStopType;

namespace {

// The lifetime of effects that wait for events and have none of their own.
constexpr float kSecondsOfEvents = 5;
// Hiding for less than this is skipped. In Flatten the same value keeps a divisor above 0.
constexpr float kShortest = 0.001f;

// Shows one effect at a time: a new one replaces the last one.
class EffectView : public SkillElementView {
 public:
  EffectView(const SkillElemEffect& element, GameActor& caster, uint32_t skillId, float lifetime)
      : m_isDynamic(element.m_dynamicLifeTime != 0), m_comm(element, caster, skillId, lifetime) {}
  // The class is named because virtual calls in a destructor don't reach derived classes anyway.
  // The line view below does the same.
  ~EffectView() override { EffectView::Stop(); }

  void Start() override { Replace(m_comm.Show()); }
  void Stop() override { Replace(nullptr); }
  void OnSelfTrigger() override { Start(); }
  void OnTranslateStart() override { Start(); }
  void OnTranslateFinish() override { Start(); }
  // The new effect exists before the last one ends, because the argument is worked out before
  // Replace is called.
  void OnShootTarget(GameActor& target) override { Replace(m_comm.ShowAtTarget(target)); }
  void OnHitScene(const HitWallTriggerData& hit) override { Replace(m_comm.ShowAtHit(hit.hitPos, hit.hitNormal)); }
  void OnDuration(float seconds) override {
    // Only elements with a dynamic lifetime follow the skill, and only while they have an effect.
    // A duration that comes before the effect isn't remembered.
    if (!m_isDynamic || !m_effect) return;
    if (seconds <= 0) return Stop();
    m_effect->SetDuration(seconds);
  }

 private:
  // A null handle just ends the last effect. So an event for which the element has no place also
  // removes what an earlier event showed.
  void Replace(Handle<EffectObject> effect) {
    EffectSys::DestroyEffect(m_effect);
    m_effect = effect;
  }

  bool m_isDynamic;
  SkillEffectHandleComm m_comm;
  Handle<EffectObject> m_effect;
};

// Shows a line that begins at the caster, and turns with him if its data say so.
class LineEffectView : public SkillElementView {
 public:
  LineEffectView(const SkillElemLineEffect& element, GameActor& caster) : m_elemData(element), m_caster(&caster) {}
  ~LineEffectView() override { LineEffectView::Stop(); }

  void Start() override {
    if (!m_caster) return;
    const BattleCore::SkillEffectInfo& info = m_elemData.m_effectInfo;
    EffectParam param = EffectOf(info, &m_caster->Entity());
    param.Duration = info.m_lifeTime.AsFloat();
    param.DelayDestroy = info.m_delayDestroyTime.AsFloat();
    param.Limit = EffectNumLimitType::SkillEffect;
    const EffectPos pos{.Point = m_caster->Point(m_elemData.m_dummyParam.m_pos),
                        .Offset = OffsetFromPoint(m_elemData.m_dummyParam, m_caster->Entity())};
    m_effect =
        EffectSys::Instance().CreateLineRenderEffect(param, pos, Heading(), m_elemData.m_maxDistance.AsFloat());
    // Lines that don't follow keep the heading they were created with and need no timer.
    if (m_effect && m_elemData.m_isFollowForward) {
      m_timer = GameTimerMgr::Instance().CreateUnscaleLoopTimer("SkillEffectStartFollowForward", kFollowSeconds,
                                                                GameTimerAction::Of<&LineEffectView::Turn>(this));
    }
  }
  void Stop() override {
    // The timer is bound to this view, so it has to end with it. Otherwise Turn would be called on
    // a destroyed object.
    GameTimerMgr::Instance().DestroyTimer(m_timer);
    EffectSys::DestroyEffect(m_effect);
  }

 private:
  static constexpr float kFollowSeconds = 0.05f;

  // The caster must exist, which both callers test. The turn about the y axis is the left factor,
  // so it is applied after the caster's direction: 90 degrees swings the line a quarter round the
  // vertical axis.
  Quat Heading() const {
    const Vec3 forward = BattleCoreUtil::ToDirection(m_caster->Entity().Forward());
    return Quat::FromEuler({0, m_elemData.m_rotateDegree.AsFloat(), 0}) * BattleCoreUtil::LookAlong(forward);
  }
  void Turn() {
    // Both are tested at each tick, because the caster or the effect may vanish while the timer
    // runs.
    if (m_caster && m_effect) m_effect->SetTurn(Heading());
  }

  const SkillElemLineEffect& m_elemData;
  Handle<GameActor> m_caster;
  Handle<EffectObject> m_effect;
  Handle<GameTimer> m_timer;
};

// The sound of a cast. When the cast is over, it goes on for as long as the element says.
class CastSoundView : public SkillElementView {
 public:
  explicit CastSoundView(const SkillElemSound& element) : m_elemData(element) {}

  void Start() override {
    const BattleCore::SkillElemSoundConfig& config = m_elemData.m_audioConfig;
    const uint32_t sound = AudioSys::GameMgr().PlayAudioEffect(
        config.m_useSoundGroup ? AudioConfigMgr::Instance().GetRandomSoundID(config.m_soundGroupID)
                               : config.m_soundResId);
    const float seconds = m_elemData.m_triggleStop.m_eventTime.AsFloat();
    // In these cases no timer is set, and the sound plays to its own end. Otherwise the time runs
    // from this start: an event time of 2 stops the sound 2 seconds after it began.
    if (!m_elemData.m_isStopWhenSkillEnd || seconds <= 0) return;
    // The timer is bound to the audio system and captures only the number of the sound, so it
    // still works after this view is destroyed.
    GameTimerMgr::Instance().CreateOnceTimer(
        "DestroySoundEffect", seconds,
        GameTimerAction::Fn(&AudioSys::Instance(), [sound] { AudioSys::GameMgr().StopAudioClip(sound); }));
  }

 private:
  const SkillElemSound& m_elemData;
};

// A sound that is played when an event happens: once or several times, to its end or for a while. A sound that has
// to be stopped doesn't begin again before that.
class EventSoundView : public SkillElementView {
 public:
  EventSoundView(const SkillElemSound& element, GameActor& caster, uint32_t skillId)
      : m_elemData(element), m_caster(&caster), m_skillId(skillId) {}
  ~EventSoundView() override { EndSound(); }

  void OnSelfTrigger() override {
    if (m_caster) PlayAll();
  }
  void OnBulletCreate() override { OnSelfTrigger(); }
  void OnTranslateFinish() override { OnSelfTrigger(); }
  void OnHitScene(const HitWallTriggerData&) override { PlayAll(); }
  void OnShootTarget(GameActor&) override {
    // A sound that belongs to the target is played even if the caster is gone.
    const bool isOfTarget = m_elemData.m_audioConfig.m_posType == BattleCore::SkillSoundPosType::SoundTarget;
    if (isOfTarget || m_caster) PlayAll();
  }
  void OnDuration(float seconds) override {
    if (m_elemData.m_soundStopType != SkillSoundPlayStopType::SoundPlayStopSkillTime) return;
    m_seconds = seconds;
    // A change while a sound plays moves its end, counted from the last start. Started at 10, with
    // a new duration of 5 at time 12, it has 10 + 5 - 12 = 3 seconds left.
    if (!m_sounds.empty()) EndIn(static_cast<float>(m_startedAt + seconds - GameTime::time));
  }

 private:
  bool Stops() const { return m_elemData.m_soundStopType != SkillSoundPlayStopType::SoundPlayStopAuto; }

  // The first sound comes at once and the timer brings the others: 3 sounds at an interval of 0.5
  // begin at 0, 0.5 and 1. The timer is made before the first Play, so that a count of 1 can end
  // it there. An event during a series starts the count anew but keeps the running timer.
  void PlayAll() {
    m_count = 0;
    if (m_elemData.m_mulPlay && !m_repeat) {
      m_repeat = GameTimerMgr::Instance().CreateLoopTimer("SkillRepeatSoundHandleVisual.PlaySound",
                                                          m_elemData.m_mulPlayInterval.AsFloat(),
                                                          GameTimerAction::Of<&EventSoundView::Play>(this));
    }
    Play();
  }
  void Play() {
    // The timer ends before the last sound is played, but this call still goes on to play it.
    if (m_elemData.m_mulPlay && ++m_count >= m_elemData.m_mulPlayCnt)
      GameTimerMgr::Instance().DestroyTimer(m_repeat);
    // Only single sounds are held back here. The sounds of a series may overlap.
    if (!m_sounds.empty() && !m_elemData.m_mulPlay) return;
    const uint32_t sound = AudioSys::GameMgr().PlayAudioEffect(m_elemData.m_audioConfig.m_soundResId);
    // A sound that plays to its own end isn't noted, so it never blocks the next one and EndSound
    // leaves it alone.
    if (!Stops()) return;
    m_sounds.push_back(sound);
    m_startedAt = GameTime::time;
    // The first sound sets the end for the whole series. With a length of 2 and starts at 0, 0.5
    // and 1, all three are stopped at 2.
    if (!m_end) EndIn(Length());
  }
  // How long the sound lasts. If the element has a time of its own, that gets longer when the skill does.
  float Length() const {
    // Sounds that last as long as the skill use the duration that OnDuration last reported, which
    // is 0 before its first call.
    if (m_elemData.m_soundStopType != SkillSoundPlayStopType::SoundPlayStopCustomTime) return m_seconds;
    const FP longer = m_caster ? BattleCore::ActorAttrHelper::GetShownSkillAttr(
                                     m_caster->Entity(), BattleCore::ActorAttrDataType::SkillDuration, m_skillId,
                                     m_elemData.m_subSkillID)
                               : FP::Zero;
    // 2 seconds with a bonus of 0.25 become 2.5. Without a caster there is no bonus.
    return (m_elemData.m_customPlayTime * (1 + longer)).AsFloat();
  }
  void EndIn(float seconds) {
    // The old timer goes first, so that only the latest end counts.
    GameTimerMgr::Instance().DestroyTimer(m_end);
    m_end = GameTimerMgr::Instance().CreateOnceTimer("SkillRepeatSoundHandleVisual.DestroySound", seconds,
                                                     GameTimerAction::Of<&EventSoundView::EndSound>(this));
  }
  // Also ends a series that still has sounds to come. The list is emptied before the sounds are
  // stopped, so the view is ready for the next event.
  void EndSound() {
    for (uint32_t sound : std::exchange(m_sounds, {})) AudioSys::GameMgr().StopAudioClip(sound);
    for (Handle<GameTimer> timer : {m_repeat, m_end}) GameTimerMgr::Instance().DestroyTimer(timer);
  }

  const SkillElemSound& m_elemData;
  Handle<GameActor> m_caster;
  uint32_t m_skillId;
  float m_seconds = 0;  // the duration of the skill, for sounds that last as long
  double m_startedAt = 0;
  int32_t m_count = 0;
  std::vector<uint32_t> m_sounds;  // sounds that have to be stopped
  Handle<GameTimer> m_repeat, m_end;
};

// Hides the caster or the actors that are hit for a while.
class HideView : public SkillElementView {
 public:
  HideView(const SkillHideInfo& info, GameActor& caster) : m_info(info), m_caster(&caster) {}
  ~HideView() override { Reappear(); }

  void Start() override {
    if (m_caster) Hide(*m_caster);
  }
  // Without m_hitTarget, a hit hides the caster instead of the actor that was hit.
  void OnShootTarget(GameActor& target) override { m_info.m_hitTarget ? Hide(target) : Start(); }

 private:
  void Hide(GameActor& actor) {
    const float seconds = m_info.m_durationTime.AsFloat();
    // Nothing is hidden and no timer is set, so a duration of 0 can't make the actor flicker.
    if (seconds < kShortest) return;
    m_hidden.push_back(&actor);
    Show(actor, false);
    // When the first timer is over, all hidden actors appear again.
    m_timers.push_back(GameTimerMgr::Instance().CreateOnceTimer("SkillHideObjHandleVisual", seconds,
                                                                GameTimerAction::Of<&HideView::Reappear>(this)));
  }
  // With a duration of 2, an actor hidden at 0 and another at 1 both come back at 2. The other
  // timers are destroyed here, so they can't end a later hiding too early.
  void Reappear() {
    for (Handle<GameTimer> timer : std::exchange(m_timers, {})) GameTimerMgr::Instance().DestroyTimer(timer);
    for (Handle<GameActor> actor : std::exchange(m_hidden, {})) {
      // An actor may have vanished while it was hidden.
      if (actor) Show(*actor, true);
    }
  }
  // The shadow is switched together with the body, or it would stay on the ground alone.
  static void Show(GameActor& actor, bool isVisible) {
    actor.Model().SetModelVisible(ModelType::MainModelType, isVisible);
    actor.Model().SetModelVisible(ModelType::ActorShadowModelType, isVisible);
  }

  const SkillHideInfo& m_info;
  Handle<GameActor> m_caster;
  std::vector<Handle<GameActor>> m_hidden;
  std::vector<Handle<GameTimer>> m_timers;
};

// Lets actors that are hit bounce, or presses them flat, for as long as the buff that holds them.
class KnockOffView : public SkillElementView {
 public:
  KnockOffView(const SkillElemKnockOff& element, GameActor& caster) : m_elemData(element) {
    const BattleCore::BuffConfigClient* buff =
        caster.Entity().Context().cfg->Buff.GetBuffConfig(element.m_knockOffBuffID);
    // Without the buff the duration stays 0, and OnShootTarget then does nothing.
    if (buff) m_seconds = buff->FindAttr(1)->DurTime.AsFloat();
  }

  void OnShootTarget(GameActor& target) override {
    if (m_seconds <= 0) return;
    Node* root = &target.DisplayRoot();
    // A flatten time above 0 chooses pressing; otherwise the actor bounces. The two use different
    // scales from the data.
    const bool isFlat = m_elemData.m_flattenTime > FP::Zero;
    const float amount = (isFlat ? m_elemData.m_zAxisScale : m_elemData.m_maxScale).AsFloat();
    const float height = m_elemData.m_knockOffOffsetY.AsFloat();
    // The share of the time in which the actor lies flat: 0.5 of 2 seconds is 0.25. It is capped
    // at 1 in case the buff is shorter. The test above keeps the divisor above 0.
    const float flatPart = std::min(m_elemData.m_flattenTime.AsFloat() / m_seconds, 1.0f);
    // Two tweens on one node would both write its scale, so the earlier one is cancelled.
    Tween::Cancel(root);
    target.SetLift(0);  // it may still be in the air
    // The lambda copies all values it needs and uses nothing of this view, which may be destroyed
    // before the movement ends.
    Tween::Value(root, 0, 1, m_seconds,
                 Delegate<void(float)>::Fn(&target,
                                           [=, actor = &target](float part) {
                                             isFlat ? Flatten(*root, part, amount, flatPart)
                                                    : Bounce(*actor, part, amount, height);
                                           }))
        .Start();
  }

 private:
  static void Bounce(GameActor& actor, float part, float scale, float height) {
    // A parabola from 0 up to 1 and back: a quarter of the way gives 0.75, and the end gives 0
    // again, so the actor lands.
    const float up = 4 * part * (1 - part);  // 1 in the middle
    // The sine of a quarter turn makes the growth softest near the top. With a scale of 1.5 the
    // size is 1 at both ends and 1.5 in the middle.
    const float size = 1 + (scale - 1) * std::sin(up * 1.5707963f);
    actor.SetLift(up * height);
    actor.DisplayRoot().Scale = {size, size, size};
  }
  // Presses the actor down, keeps it flat for its part of the time, and lets it rise again.
  static void Flatten(Node& root, float part, float flat, float flatPart) {
    // The time that isn't spent flat is split evenly between going down and rising: a flat part of
    // 0.5 leaves 0.25 for each. With a flat part of 1 the lower limit prevents a division by 0.
    const float way = std::max((1 - flatPart) / 2, kShortest);
    // The smallest of the three wins: the way down, the way up, or fully flat. With 0.25 for each
    // way, part 0.125 gives 0.5, and a flat scale of 0.2 then makes z 0.6.
    const float pressed = std::min({part / way, (1 - part) / way, 1.0f});
    root.Scale = {1, 1, 1 + (flat - 1) * pressed};
  }

  const SkillElemKnockOff& m_elemData;
  float m_seconds = 0;
};

// Shows the player a text.
class BrocastView : public SkillElementView {
 public:
  explicit BrocastView(const SkillElemBrocast& element) : m_elemData(element) {}
  // A text that is still waiting is dropped with the view.
  ~BrocastView() override { GameTimerMgr::Instance().DestroyTimer(m_timer); }

  void Start() override {
    // A new start replaces a text that is still waiting, so quick events show it once, after the
    // last of them.
    GameTimerMgr::Instance().DestroyTimer(m_timer);
    const float delay = m_elemData.m_delayBrocast.AsFloat();
    if (delay <= 0) return Tell();
    m_timer = GameTimerMgr::Instance().CreateOnceTimer("SkillRepeatBrocastHandleVisual", delay,
                                                       GameTimerAction::Of<&BrocastView::Tell>(this));
  }
  void OnSelfTrigger() override { Start(); }
  void OnShootTarget(GameActor&) override { Start(); }

 private:
  // Only sends an event with the number of the text, its time and its height; whoever listens
  // displays it.
  void Tell() {
    GameEvent::Get<IBattleLogicEvent>().OnShowSkillTip(m_elemData.m_textID, m_elemData.m_showTime.AsFloat(),
                                                       m_elemData.m_offsetY.AsFloat());
  }
  const SkillElemBrocast& m_elemData;
  Handle<GameTimer> m_timer;
};

}  // namespace

ElementView MakeView(const SkillElemEffect& element, GameActor& caster, uint32_t skillId, bool waitsForEvents) {
  // With 0 the effect stays until Stop or the destructor ends it.
  return std::make_unique<EffectView>(element, caster, skillId, waitsForEvents ? kSecondsOfEvents : 0);
}
ElementView MakeView(const SkillElemLineEffect& element, GameActor& caster) {
  return std::make_unique<LineEffectView>(element, caster);
}
ElementView MakeView(const SkillElemSound& element, GameActor& caster, uint32_t skillId, bool waitsForEvents) {
  // The view for a cast needs neither the caster nor the skill, because it doesn't stretch its
  // time.
  if (!waitsForEvents) return std::make_unique<CastSoundView>(element);
  return std::make_unique<EventSoundView>(element, caster, skillId);
}
ElementView MakeView(const BattleCore::SkillElemHideObj& element, GameActor& caster) {
  // The view refers to a part of the element, so the element itself has to stay alive.
  return std::make_unique<HideView>(element.m_hideInfo, caster);
}
ElementView MakeView(const SkillElemKnockOff& element, GameActor& caster) {
  return std::make_unique<KnockOffView>(element, caster);
}
ElementView MakeView(const SkillElemBrocast& element) { return std::make_unique<BrocastView>(element); }
