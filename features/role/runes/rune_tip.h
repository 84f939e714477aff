// What a rune is, for all windows that show one, and the small windows around it.
//
//   ShowRuneTip({.Scene = FuWenTipScene::SlotEquiped, .FuWenID = rune, .SlotID = slot});
#pragma once

#include "features/role/runes/runes_ui.h"
#include "game/player/runes/fu_wen_net_mgr.h"
#include "ui/item/gm_grant.h"
#include "ui/item/item_tip.h"
#include "ui/item/reward_item.h"
#include "ui/item/tip_frame.h"
#include "ui/window/ui_window.h"

struct ItemInfo;
namespace ResDef {
struct FuWenBaseConfig;
}
namespace net {
struct CSItemData;
}

// The place in which the rune is seen.
enum class FuWenTipScene : int32_t { None, Booty, TuJian, Bag, Equip, Exchange, SlotEquiped };

struct FuWenTipAsk {
  FuWenTipScene Scene = FuWenTipScene::None;
  uint32_t FuWenID = 0;
  Ref<ItemInfo> Info{};  // the rune's stack in the bag; none for all other places
  int32_t SlotID = 0;    // the slot in which the rune is set
};

struct FuWenTipWidget : Bound<FuWenTipWidget, FuWenTipWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  void Init(const FuWenTipAsk& ask);
  void SetSelectTip(bool isShown) { m_textSelectTip->SetActive(isShown); }
  bool CanRebuild() const;

  // A button of the tip leads on to another window, so whatever shows the tip goes away.
  Delegate<void()> OnLeave;

  void OnClickExchangeBtn();
  void OnClickUnloadBtn();
  void OnClickReBuildBtn();

 private:
  void ShowRune(const ResDef::FuWenBaseConfig& rune);
  void ShowButtons(FuWenTipScene scene);
  void OnBag();
  void OnXiLianDetial(Ref<net::CSItemData> item);

  FuWenTipAsk m_ask;
  FuWenTipScene m_scene = FuWenTipScene::None;  // the place for which the buttons were made
  bool m_asksDetail = false;
  Handle<TipFrame> m_frame;
  Handle<RewardItem> m_icon;
  Handle<GmGrant> m_grant;
};

struct FuWenDetailTipsUI : Bound<FuWenDetailTipsUI, FuWenDetailTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void Init(const FuWenTipAsk& ask);

 private:
  void OnUnload();
  void OnSlots();

  FuWenTipAsk m_ask;
  Handle<FuWenTipWidget> m_tip;
};
void ShowRuneTip(const FuWenTipAsk& ask);

// A reroll offers another rune; the player takes it or rolls again. An offer waits on the server.
struct FuWenXiLian : Bound<FuWenXiLian, FuWenXiLianView, UIWindow> {
  struct Rune {
    FuWenNetMgr::Inlay Place;  // a stack of the bag, or a slot
    uint32_t FuWenID = 0;
    uint32_t Offered = 0;  // 0: nothing yet
  };
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(const Rune& rune);

  void OnClickIconCostBtn();
  void OnClickXiLianBtn();
  void OnClickTiHuanBtn();

 private:
  bool IsInBag() const { return m_rune.Place.ItemGID != 0; }
  uint8_t Type() const { return IsInBag() ? 1 : 2; }
  void ShowOffer(uint32_t rune);
  void UpdateCost();
  void OnOffer(int32_t rune);
  void OnSlots();
  void AskDetail();
  void OnDetail(Ref<net::CSItemData> item);
  void OnBag();

  Rune m_rune;
  bool m_isRolling = false;
  Handle<RewardItem> m_now;
  Handle<RewardItem> m_offer;
};
