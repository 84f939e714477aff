// A divine beast as an icon: its stars and levels, and what the player can do with it at once.
//
//   m_item = CreateWidget<ShengWuItem>(m_itemShengWu);
//   m_item->InitItem(beast, ScrollType::Main, true);
#pragma once

#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "ui/beast_item/beast_item_ui.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/ui_window_widget.h"

enum class ScrollType : int32_t { Main, TuJian };  // among the player's own, or in the handbook

// The window that describes a beast: ShengWuTuJianDescUI. Asked by a number, it shows the highest level.
struct ShowsBeast {
  virtual ~ShowsBeast() = default;
  virtual void ShowBeast(const Ref<ShengWuData>& beast) = 0;  // at its present level
};
void ShowBeastTip(const Ref<ShengWuData>& beast);

struct ShengWuItem : Bound<ShengWuItem, ShengWuItemView, UIWindowWidget> {
  using Beast = Ref<ShengWuData>;

  // `isMy` false: another player's, with which nothing can be done.
  void InitItem(const Beast& record, ScrollType scrollType, bool isMy);
  void InitMaxItem(const Beast& record, ScrollType scrollType, bool isMy);  // as far as it can rise

  void SetRedPoint(bool isShow) { m_tfRedPoint->SetActive(isShow); }
  void SetActiveBtn(bool isShow) { m_btnActive->SetActive(isShow); }
  void SetLevelTxt(std::string_view text) { m_textLevel->SetText(text); }
  void SetRefineLevelTxt(int32_t level);
  void SetNumTxt(std::string_view text);  // in the place of the beast's stars
  void SetLevelComponentVail(bool isShow) { m_goLevelBg->SetActive(isShow); }
  void SetSuoActive(bool isShow) { m_goSuo->SetActive(isShow); }
  void BindClickAction(Delegate<void()> action) { m_clickAction = std::move(action); }
  void PlayUpStarAnim();  // the newest star arrives

  void OnClickClickBtn();
  void OnClickActiveBtn();

 private:
  enum class State { NoActive, CanActive, Actived };  // in the handbook: unknown, its reward waits, it is taken

  void ShowIcon(const ResDef::ShengWuBaseConfig& row);
  void ShowStars(uint32_t count, Ptr<const ResDef::StarQualityConfig> look);
  void ShowInHandbook(bool isMy);
  void ShowAmongOwn(bool isMy);
  void ShowReward(bool isWaiting);

  Beast m_data;
  ScrollType m_scrollType = ScrollType::TuJian;
  State m_state = State::NoActive;
  std::vector<Handle<StarItem>> m_stars;
  Delegate<void()> m_clickAction;
  Handle<UIEffectGo> m_claim;
  Handle<UIEffectGo> m_wake;
};
