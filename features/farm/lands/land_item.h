// One land of a farm, as it lies in its scene: locked, empty, with what grows there, and the one thing that can be
// done with it now. The scene places the land, tells it who owns it, and calls Refresh after each change.
#pragma once

#include "base/number.h"
#include "features/farm/lands/farm_lands_ui.h"
#include "game/farm/farm_work.h"
#include "game/farm/home_data_mgr.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_window_widget.h"

struct UIFrameAnimatorWidget;
namespace ResDef {
struct FarmCropConfig;
struct FarmLandConfig;
struct HomeDecorationConfig;
}  // namespace ResDef

class HomeFarmLandItem : public Bound<HomeFarmLandItem, HomeFarmLandItemView, UIWindowWidget> {
 public:
  using Config = Ptr<const ResDef::FarmLandConfig>;
  using Skin = Ptr<const ResDef::HomeDecorationConfig>;  // the decoration that all lands are

  void OnCreate() override;

  // `owner` 0: the player. `baseOrder`: the sorting order at which the scene's lands begin.
  void SetData(Config land, uint64_t owner, Skin skin, int32_t baseOrder);
  void RefreshLandOrder(int32_t baseOrder);
  void Refresh() { RefreshAll(false); }
  void RefreshSelectState();  // called when another land is chosen

  // --- What a figure does on this land
  // The harvest of one land begins.
  void PlayEffect();
  void HideCollectBtn() { m_btnHint->SetActive(false); }
  void HideAllEffect();
  void ShowLevelUpEndTip();
  void ShowStealCropDurationCD();
  void StopStealCropDurationTimer() { m_goStealCD->SetActive(false); }

  int32_t LandID() const;
  bool IsLocked() const { return !m_now.IsUnlocked; }
  bool IsRipe() const;
  Handle<Node> NPCPos() const { return m_tfRoleNpcPos; }  // where figures stand

  void OnClickLandClickBtn();
  void OnClickHintBtn();

 private:
  // What the player's own lands and those of others have in common.
  struct LandNow {
    bool IsUnlocked = false;
    uint8_t Status = 0;  // FarmCropLifeCycleType
    int32_t CropID = 0;
    int32_t Level = 0;  // the level that the land still has while it rises
    uint32_t RisesUntil = 0;
  };
  template <class T>
  static LandNow Of(const Ref<T>& land);
  struct Hint {
    std::string_view Icon;  // empty: nothing can be done
    int32_t TextId = 0;
    std::string Frame{};  // fruits of trees have none
  };

  bool IsOwn() const { return m_owner == 0; }
  bool IsRising() const;
  void RefreshAll(bool isFarmChange);
  void ShowLock();
  void ShowRising();
  void ShowCrop(bool isNew);
  void ShowFigure(int32_t model, bool isNew);
  Hint HintNow() const;
  Hint HintOfOwn() const;
  bool IsNextToManure() const;
  bool IsNextToSow() const;
  Hint HintOfOther() const;
  Hint HintOfCrop(int32_t textId) const;

  Config m_land;
  Skin m_skin;
  uint64_t m_owner = 0;
  LandNow m_now;
  Ptr<const ResDef::FarmCropConfig> m_crop;
  uint8_t m_shownStatus = 0;
  int32_t m_order = 0;
  Handle<UIFrameAnimatorWidget> m_figure;
  Handle<UIEffectGo> m_harvest;
  Handle<GameTimer> m_endTipTimer;
};
