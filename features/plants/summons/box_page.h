// The pages of the boxes from which plants are drawn: one for the usual box, one for the box of some days in which
// two plants come more often.
#pragma once

#include "features/plants/summons/draw_buttons.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/tabs/child_page_base.h"
#include "ui/video_button/video_btn_item.h"

namespace net {
struct CSBootyAwardList;
struct CSBuyBoxConfigEntry;
struct CSBuyBoxResourceConfigEntry;
struct CSBuyPlantBoxEntry;
struct CSBuyPlantBoxRes;
struct CSUpBoxPlantEntry;
}  // namespace net

struct DrawBoxPage : Bound<DrawBoxPage, DrawBoxPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnClickChanceViewBtn();
  void OnClickADBuyBtn();
  void OnToggleSkipAnimChange(bool isOn);

 protected:
  using Box = Ref<net::CSBuyBoxConfigEntry>;

  virtual bool IsLimited() const { return false; }
  virtual void ShowBox(const net::CSBuyBoxConfigEntry& box, const net::CSBuyPlantBoxEntry& record);
  virtual void ShowBackground(const net::CSBuyBoxResourceConfigEntry& look);

  int32_t m_boxID = 0;  // the first box that is unlocked; the page keeps it

 private:
  void Refresh();
  void ChooseBox();
  bool& Skips() const;

  void OnDrawCardRes(const Ref<net::CSBuyPlantBoxRes>& res);
  void Animate();
  void ShowCards();
  void EndSound();
  void EndDraw();
  void ShowRewards();
  void OnShown(int32_t boxID);

  Handle<DrawButtons> m_draws;
  Handle<BlessingSlot> m_blessing;
  Handle<UIEffectGo> m_flash;
  uint32_t m_sound = 0;  // the sound of the box that opens
  Handle<GameTimer> m_soundTimer;
  Ref<net::CSBuyPlantBoxRes> m_res;      // the result that the cards will show
  std::vector<int32_t> m_newPlants;      // new ones in that result
  Ref<net::CSBootyAwardList> m_rewards;  // the rewards of all draws until the player returns
};

struct DrawPlantBoxPage : DrawBoxPage {};

struct DrawUpPlantInfoItem
    : Bound<DrawUpPlantInfoItem, DrawUpPlantInfoItemView, UIEventItem<DrawUpPlantInfoItem>> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void InitItem(const net::CSUpBoxPlantEntry& entry);

 private:
  void RefreshLikes();
  void OnLike();
  void OnTap(Handle<DrawUpPlantInfoItem>);

  int32_t m_plantID = 0;
  Handle<CommGiveLikeWidget> m_like;
  Handle<VideoBtnItem> m_video;
};

struct DrawUpBoxPage : DrawBoxPage {
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;
  void OnDestroy() override;

 protected:
  bool IsLimited() const override { return true; }
  void ShowBox(const net::CSBuyBoxConfigEntry& box, const net::CSBuyPlantBoxEntry& record) override;
  void ShowBackground(const net::CSBuyBoxResourceConfigEntry& look) override;

 private:
  void StopSounds();
  void PlayFigure();

  std::string m_figurePath;
  Handle<UISpineWidget> m_figure;  // stands behind everything else
  std::vector<Handle<DrawUpPlantInfoItem>> m_plants;
  uint32_t m_music = 0;
  uint32_t m_voice = 0;
};
