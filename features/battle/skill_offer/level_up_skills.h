// A new level, or a box, brings skills: the player takes one of them, or lets them be drawn anew.
#pragma once

#include "client/battle/control/game_speed.h"
#include "engine/scene/component_type.h"
#include "features/battle/skill_offer/skill_card.h"
#include "ui/window/ui_window.h"

namespace BattleCore {
struct RandomBuildNormalData;
}
namespace ResDef {
enum class AdType : int32_t;
}

// How the cards move, in seconds; set in the layout.
class BattleLvUpRandomSkillAnimData : public Component {
 public:
  static void Fields(auto&& visit) {
    using D = BattleLvUpRandomSkillAnimData;
    visit(Field{"scale", &D::ClickFinalScale}, Field{"scaleTime", &D::ClickScaleAnimTime},
          Field{"wait", &D::WaitTime}, Field{"interval", &D::AppearIntervalTime});
  }
  float ClickFinalScale = 1, ClickScaleAnimTime = 0, WaitTime = 0, AppearIntervalTime = 0;
};

struct BattleLvUpRandomSkillUI : Bound<BattleLvUpRandomSkillUI, BattleLvUpRandomSkillUIView, UIWindow> {
  ModalType GetModalType() override;
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnSortingOrderChg() override;

  // The same offer comes again and again until it is answered.
  void RefreshUI(const BattleCore::RandomBuildNormalData& offer);

  void OnClickCloseBtn();
  void OnClickReRandBtn();
  void OnClickReRandAdBtn();
  void OnClickReRandAdGetAllBtn();
  void OnToggleAutoChange(bool isOn);

 private:
  using Card = BattleLvUpRandomSkillUIItem;
  static Routine Appear(BattleLvUpRandomSkillUI* self);
  static Routine Pick(BattleLvUpRandomSkillUI* self, Handle<Card> card);
  void ClickItem(Handle<Card> card);
  bool IsStillOffered() const;

  bool IsAnswered() const { return m_isPicking || m_reRandGid == m_gid; }  // the next offer isn't there yet
  bool TakesTaps() const;                                                  // not while he watches an advert
  void ReRandFree();
  void ReRand(uint32_t type);
  void OnSetReRandStatus();
  bool ShowAd(ResDef::AdType type);
  void OnAdWatchNotify(ResDef::AdType type);

  void ShowAuto();
  void CountDown(bool isOn);
  void ShowSecondsLeft();
  void OnSecond();
  Handle<Card> AutoCandidate() const;

  void OnPointerDown(const PointerEvent&);
  void OnPointerUp(const PointerEvent&);
  void FadeModal(float from, float to, Delegate<void()> done);
  void ShowModal(float alpha) { SetModalAlphaImmediatly(alpha); }
  void ResetModal() { ResetModalAlpha(); }

  BattlePause m_pause;
  Handle<BattleLvUpRandomSkillAnimData> m_animData;
  std::vector<Handle<Card>> m_cards;
  uint32_t m_gid = 0;        // of the shown offer
  uint32_t m_reRandGid = 0;  // of the last one that was drawn anew
  bool m_isPicking = false;
  Handle<GameTimer> m_autoTimer;
  int32_t m_secondsLeft = 0;
  int32_t m_fade = 0;
};
