// The wish pool: three reels with the player's plants. He pays with chips, the battle decides what he gets, and
// the reels stop as luck would have it.
#pragma once

#include <array>
#include <optional>

#include "core/assets/anim_curve.h"
#include "engine/scene/component_type.h"
#include "features/battle/merge_board/merge_board_ui.h"
#include "ui/slot/slot_machine.h"

class Clips;
namespace BattleCore {
struct PlayerWishSuccParam;
}

// How the reels move; set in the layout of the pool.
class BattleWishPoolAnimData : public Component {
 public:
  static void Fields(auto&& visit) {
    using D = BattleWishPoolAnimData;
    visit(Field{"speedUp", &D::FirstStageSpeedCurve}, Field{"speedUpTime", &D::IncreSpeedTime},
          Field{"speed", &D::MaxIncreSpeed}, Field{"stable1", &D::StableTime1}, Field{"stable2", &D::StableTime2},
          Field{"stable3", &D::StableTime3}, Field{"finalTime", &D::FinalStageTime},
          Field{"plantTime", &D::SlotPlantScaleTime}, Field{"waitFinal", &D::WaitShowFinalTime},
          Field{"waitReward", &D::WaitShowRewardTime}, Field{"rewardTime", &D::RewardAnimTime},
          Field{"waitClose", &D::WaitCloseDur}, Field{"hitAhead", &D::AheadPlayHitEff},
          Field{"lineX", &D::LineBgScaleXCurve}, Field{"lineY", &D::LineBgScaleYCurve},
          Field{"plant", &D::SlotPlantScaleCurve});
  }
  // Curves go from 0 to 1. The speed is in units a second.
  AnimationCurve FirstStageSpeedCurve, LineBgScaleXCurve, LineBgScaleYCurve, SlotPlantScaleCurve;
  float IncreSpeedTime = 0, MaxIncreSpeed = 0;
  float StableTime1 = 0, StableTime2 = 0, StableTime3 = 0;  // how long each reel runs at an even speed
  float FinalStageTime = 0, SlotPlantScaleTime = 0, WaitShowFinalTime = 0, WaitShowRewardTime = 0;
  float RewardAnimTime = 0, WaitCloseDur = 0, AheadPlayHitEff = 0;
};

// A plant on a reel.
struct WishItem : Bound<WishItem, WishItemView, UIWindowWidget> {
  void SetIcon(std::string_view icon, float baseScale, bool setNativeSize);
  void SetScale(float scale) { m_imgIcon->GetNode()->Scale = Vec3(1, 1, 1) * (m_baseScale * scale); }

 private:
  float m_baseScale = 1;
};

// Where the reels stop: so many of them show what was won.
struct WishStops {
  std::array<int32_t, 3> target{};
  std::array<bool, 3> hit{};
};
// `draw(n)` returns a random number from 0 to n - 1.
WishStops DrawWishStops(int32_t hits, int32_t won, int32_t plants, const std::function<int32_t(int32_t)>& draw);

void RegisterWishPool();

struct BattleWishPoolWidget : Bound<BattleWishPoolWidget, BattleWishPoolWidgetView, UIWindowWidget> {
  static constexpr int32_t SlotLineNum = 3;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnClickWishBtn();
  void OnClickTipBtn();
  void OnClickCloseBtn();

  // Called each time the pool opens, and when it is hidden.
  void Refresh();
  void SetVisibleState(bool isVisible);
  void RefreshChip();
  void InitStaticEffTrans(Handle<Node> node) { m_staticEffTrans = node; }
  // He has just wished, or the reels still run, though the plant waits in the tray already.
  bool IsWinHidden() const;

 private:
  using Reel = SlotLine<WishItem>;
  struct Line {
    Handle<Node> mask, content, effects;
    Handle<Image> background;
    Handle<UIEffectGo> running, hit, notHit;
  };

  void WishItemSucc(const BattleCore::PlayerWishSuccParam* wish);
  void ShowPlants();
  void ShowSlot(const SlotItem<WishItem>& slot) const;
  void SetCenterMaskIcon();
  void StartReels(const BattleCore::PlayerWishSuccParam& wish, int32_t plantId);
  void OnLineStopped(int32_t line, int32_t target);
  void OnMachineTaskCompleted();
  static Routine Run(BattleWishPoolWidget* self, float seconds);
  static Routine ShowReward(BattleWishPoolWidget* self);
  static Routine CloseAnim(BattleWishPoolWidget* self);
  void ShowHits();
  void SetLineBgAndMaskScale(float x, float y);
  void ScaleSlots(float scale);
  void ScaleCenters(float scale);
  void SetLinePictures(std::string_view picture);
  void StopEffects();
  void Reset();
  void StopRolling();
  void StopCloseAnim();
  void PublishRecord();
  bool CanWish() const;
  bool HasJustWished() const;
  void ForgetWish() { m_nextWish = 0; }

  Handle<BattleWishPoolAnimData> m_animData;
  Handle<Clips> m_animator, m_catAnimator;
  std::array<Line, SlotLineNum> m_lines;
  std::optional<SlotMachine<WishItem>> m_machine;
  std::vector<int32_t> m_actorIdList;   // the plants on the reels
  std::vector<std::string> m_iconList;  // as they are shown; empty until the first wish
  WishStops m_stops;
  GameCoroutine m_taskRunCor, m_taskFinCor, m_closeCor;
  uint32_t m_nextWish = 0;  // the frame of this stage from which he can wish again
  Handle<Node> m_staticEffTrans;
  Handle<UIEffectGo> m_enterEff, m_exitEff, m_getEff;
  std::string m_strRecord;  // the line for the ticker, sent once the reward is seen
};
