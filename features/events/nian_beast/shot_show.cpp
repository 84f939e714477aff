// What the player sees of a shot: the cannon flashes, the beast is hit, then come the prizes. Ten shots look like
// five hits. Taps wait until it is over.
#include <utility>

#include "client/audio/audio_sys.h"
#include "config/rows/activity.h"
#include "core/util/vq_zunda_util.h"
#include "features/events/nian_beast/beast_window.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/text/text_config_mgr.h"
#include "proto/spring_nien.h"
#include "ui/effect/replay.h"
#include "ui/reward/get_reward_ui.h"

namespace {
constexpr float kFlashAfter = 0.18f, kHitAfter = 0.28f;

void Act(Handle<UISpineWidget> model, std::string_view what) {
  if (!model) return;
  model->SetSpineAnimation(what, true, true);
  model->SetSpineAnimationDelay("idle", true, false, model->GetSpineAnimationDuration(what));
}
float Length(Handle<UISpineWidget> model, std::string_view what) {
  return model ? model->GetSpineAnimationDuration(what) : 0;
}
}  // namespace

void NianBeastUI::OnSpringNianShotRes(const Reply& reply) {
  uint64_t damage = 0;
  for (uint32_t shot : Entries(reply->ShotList, reply->ShotCnt)) damage += shot;
  m_textTotalDamage->SetText(TextConfigMgr::Numdispose(reply->TotalDamage));
  m_textTakeDamage->SetText(TextConfigMgr::Numdispose(damage));
  EndShow();
  if (!m_toggleSkipAnim->IsOn()) return PlayAnim(reply);
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  ShowDamage(reply);
}

void NianBeastUI::PlayAnim(const Reply& reply) {
  constexpr int32_t kOnceSound = 278, kTenSound = 279, kHits = 5;
  const bool isOne = reply->ShotCnt <= 1;
  const float oneTakes = Length(m_paoTaiUISpine, "skill1") + Length(m_nianUISpine, "hit");
  AudioSys::GameMgr().FadeOutBgm();
  m_playing = reply;
  m_goAnimMask->SetActive(true);
  Act(m_paoTaiUISpine, "skill1");
  AudioSys::GameMgr().PlayAudioEffect(isOne ? kOnceSound : kTenSound);
  for (int32_t i = 1; i <= (isOne ? 1 : kHits); ++i) {
    Later(kFlashAfter * static_cast<float>(i), [this] { Flash(); });
    Later(kHitAfter * static_cast<float>(i), [this, isOne, i, reply] {
      Hit();
      if (isOne) Flash();
      if (isOne) return ShowDamage(reply);
      if (i < kHits) Act(m_paoTaiUISpine, "skill1");
    });
  }
  Later(isOne ? oneTakes : kHitAfter * (kHits + 1), [this, isOne, reply] {
    ShowPrizes();
    if (!isOne) ShowDamage(reply);
  });
}
void NianBeastUI::ShowPrizes() {
  const Reply shot = std::exchange(m_playing, nullptr);
  if (!shot) return;
  m_goAnimMask->SetActive(false);
  AudioSys::GameMgr().FadeInBgm();
  GameEvent::Get<ICommUI>().ShowGetRewardUI(shot->BootyAwardList);
}

void NianBeastUI::Flash() {
  constexpr uint32_t kFire = 222, kSmoke = 223;
  Replay(m_paoKou1, kFire, m_tfEffPaoKou1);
  Replay(m_paoKou2, kSmoke, m_tfEffPaoKou2);
}
void NianBeastUI::Hit() {
  constexpr uint32_t kYellow = 220, kPurple = 221;
  if (VqZundaUtil::RandomRangeInt(0, 2) == 0) {
    Replay(m_paoJi1, kYellow, m_tfEffPaoJi1);
  } else {
    Replay(m_paoJi2, kPurple, m_tfEffPaoJi2);
  }
  Act(m_nianUISpine, "hit");
}
// The prizes would cover it: then it comes after them, unless a battle has closed both windows.
void NianBeastUI::ShowDamage(const Reply& reply) {
  if (reply->ShotCnt == 0 || IsDestroyed()) return;
  if (GetRewardUI::HoldsBack(Delegate<void()>::Fn(this, [this, reply] { ShowDamage(reply); }))) return;
  const uint32_t seconds = CelebrationDataMgr::Instance().GetSpringNienFuncValue(
      ResDef::SpringNienParam::SPRING_NIEN_PARAM_DAMAGE_TIPS_SHOW_TIME);
  m_goTakeDamage->SetActive(true);
  Later(static_cast<float>(seconds), [this] { m_goTakeDamage->SetActive(false); });
}

void NianBeastUI::Later(float seconds, std::function<void()> then) {
  m_showTimers.push_back(AfterReal("NianBeastUI.Shot", seconds, std::move(then)));
}
// Called also when the window closes in the middle of the show: the player has won his prizes.
void NianBeastUI::EndShow() {
  for (const Handle<GameTimer>& timer : m_showTimers) EndTimer(timer);
  m_showTimers.clear();
  m_goTakeDamage->SetActive(false);
  ShowPrizes();
}
