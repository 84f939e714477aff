// The one widget with which windows show a reward, a price or an entry of the bag. A tap opens its detail tip.
//
//   m_itemReward = RewardItem                             in the layout, as the template
//   ShowAll(m_rewards, rewards, m_tfRewards, m_itemReward);
//   m_reward->Show(reward, {.MovingFrame = true, .IsClaimed = true});
//
// Places full of them are filled by ShowRewards (ui/item/reward_list.h).
#pragma once

#include "game/event/ICommUI.h"
#include "ui/item/com_item.h"
#include "ui/item/icon_sys.h"
#include "ui/item/item_ui.h"

struct ItemInfo;
namespace ResDef {
struct GoodsConfig;
}

// What an icon shows beside its reward. What is left out is as most windows want it.
struct RewardLook {
  enum Numbers { InFull, Short, None };  // "12300", "1.23万"; a count below 1 is never shown
  Numbers Count = InFull;
  bool MovingFrame = false;  // around purple and better ones
  bool CanClaim = false;     // it glows; what a tap does then is up to the window
  bool IsClaimed = false;    // it bears the finished mark
};

struct RewardItem : Bound<RewardItem, RewardItemView, IconSys> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;
  void OnDestroy() override;

  // With nothing to show it is hidden. A tap opens the tip of the reward.
  void Show(const Ref<BootyBaseShowData>& data, const RewardLook& look = {});
  void Show(const Ref<net::CSBootyAwardItem>& item, const RewardLook& look = {});
  void Show(Ptr<const ResDef::BootyConfig> row, const RewardLook& look = {});

  // The reward alone: the count is hidden, and other marks stay as they are.
  void InitItem(const Ref<net::CSBootyAwardItem>& item, bool bindClick = true, bool showQualityEffect = false);
  void InitItem(Ptr<const ResDef::BootyConfig> row, bool bindClick = true, bool showQualityEffect = false);
  void InitItem(uint32_t itemId, int32_t count, BootyItemType type, bool bindClick = true,
                bool showQualityEffect = false, bool refreshCom = true);
  void InitItem(const Ref<ItemInfo>& goods, BootyItemType type, bool bindClick = true,
                bool showQualityEffect = false);
  void InitItem(const Ref<BootyBaseShowData>& data, bool bindClick = true, bool showQualityEffect = false,
                bool showEquipEffect = true, bool refreshCom = true);

  void ActiveNum(bool isActive) { m_comItem->SetTextNumState(isActive); }
  void SetNumStr(std::string_view text);
  void CountNum(int32_t num);                                         // counts up to `num` from 1
  void SetName(std::string_view text) { m_textName->SetText(text); }  // the caller shows it
  void SetItemFontSize(uint32_t size) { m_comItem->SetFontSize(size); }

  void ShowRedPoint(bool isActive) { m_tfRedPoint->SetActive(isActive); }
  void ShowMaskGo(bool isActive) { m_goMask->SetActive(isActive); }
  void ShowFinishIcon(bool isActive);  // the mark of what was taken already
  void SetEffRootActive(bool isActive) { m_tfEffect->SetActive(isActive); }
  void SetKeLingQuBuffEffActive(bool isActive);     // the glow of what can be taken
  void SetKeLingQuPrepareEffActive(bool isActive);  // once shown, it stays as it is
  void SetADButtonActive(bool isActive) { m_btnAD->SetActive(isActive); }
  void BindADButtonClickEvent(Delegate<void()> action) { m_adAction = std::move(action); }
  void OnClickADBtn() { m_adAction(); }

  void SetLockActive(bool isActive) { m_comItem->SetLockActive(isActive); }
  void SetSelect(bool isActive) { m_comItem->SetSelect(isActive); }
  void SetKuangEff(bool isActive) { m_comItem->SetKuangEff(isActive); }
  void SetShowAnim(bool isActive) { m_comItem->SetShowAnim(isActive); }
  void EnableIcon(bool isActive) { m_comItem->EnableIcon(isActive); }
  void SetFrameState(bool isActive) { m_comItem->SetFrameState(isActive); }

  void SetItemScale(float scale);
  void SetFinishScale(float scale) { SetFinishScale(scale, scale); }
  void SetFinishScale(float scaleX, float scaleY) { m_goFinish->Scale = {scaleX, scaleY, 1}; }
  void SetComScale(float scale) { m_tfCom->Scale = {scale, scale, scale}; }
  void SetComOffset(float minX, float minY, float maxX, float maxY) {
    m_tfCom->GetRect()->SetOffsets({minX, minY}, {maxX, maxY});
  }
  int32_t GetItemID() const { return m_comItem->GetItemID(); }

  using IconSys::AddIconComponent;
  void AddIconComponent(IconType type) { AddIconComponent(type, m_tfCom); }
  void ShowQualityBoxEffect(int32_t quality);
  static uint32_t GetQualityEffectId(int32_t quality) { return ComItem::GetQualityKuangEffectId(quality); }
  void DelayShowQualityEffect(float seconds);  // it fades in
  // Marks the item as the big prize of the chest `goodsConfig`, if the server says that it is.
  void SetFinalReward(Ptr<const ResDef::GoodsConfig> goodsConfig);

 private:
  Vec3 EffectScale() const;
  void ShowGemSlot(const ItemConfigData& item);
  void ShowSeed(const ItemConfigData& item);
  void SetComponent(const Ref<BootyBaseShowData>& data, bool refreshCom);
  void OnClickData(Handle<RewardItem>);
  void OnClickGoods(Handle<RewardItem>);
  void OnGetBootyCfgInfo(Ref<net::CSGetBootyCfgRes> resData);

  Handle<ComItem> m_comItem;
  Ref<BootyBaseShowData> m_shown;
  Ref<ItemInfo> m_goods;
  Delegate<void()> m_adAction;
  bool m_isFinish = false;  // the mark "will be taken" has been shown
  bool m_waitsForRow = false;
  Handle<UIEffectGo> m_effectQuality;
  uint32_t m_effectId = 0;
  int32_t m_fade = 0;
};
