// Gems lie on the gem pages of the player, by the piece of gear that they are for, and stay when he wears another
// one.
#pragma once

#include "features/role/gems/gems_ui.h"
#include "ui/item/com_item.h"
#include "ui/item/item_tip.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct GemBaseConfig;
struct SkillBaseConfg;
}  // namespace ResDef

constexpr int32_t kGemOrders = 5;  // how many gems each piece of gear takes

struct GemItem : Bound<GemItem, GemItemView, UIEventItem<GemItem>> {
  void BindMemberProperty() override { m_equipItem = CreateWidget<ComItem>(m_itemEquip); }
  void RefreshData(const Ref<ItemInfo>& info);
  void RefreshData(const ResDef::GemBaseConfig& gem);

 private:
  void ShowPlace(Ptr<const ResDef::GemBaseConfig> gem);

  Handle<ComItem> m_equipItem;
};

// A skill that a gem is linked with. A tap tells what it does.
struct GemSkillItem : Bound<GemSkillItem, GemSkillItemView, UIEventItem<GemSkillItem>> {
  void InitBySkillId(uint32_t skillId);

 private:
  void OnClick(Handle<GemSkillItem>);

  Ptr<const ResDef::SkillBaseConfg> m_skillCfg;
};

struct GemEquipInfoPage : Bound<GemEquipInfoPage, GemEquipInfoPageView, UIWindowWidget> {
  void BindMemberProperty() override { m_comItem = CreateWidget<ComItem>(m_itemCom); }
  void Init(const Ref<ItemInfo>& info, bool isHideAllBtn);
  void Init(const Ref<BootyBaseShowData>& showData);

  void OnClickLockBtn() { Lock(true); }
  void OnClickUnlockBtn() { Lock(false); }
  void OnClickFreshBtn();
  void OnClickEquipBtn();

 private:
  void ShowTexts(const std::string& name, int32_t quality, uint32_t count, Ptr<const ResDef::GemBaseConfig> gem);
  void ShowSkills(Ptr<const ResDef::GemBaseConfig> gem);
  void ShowButtons(bool isShown);
  void Lock(bool isLocked);
  void Inlay(int32_t order);

  Ref<ItemInfo> m_itemInfo;
  int32_t m_type = 0;  // the piece of gear that the gem is for
  Handle<ComItem> m_comItem;
  std::vector<Handle<GemSkillItem>> m_listLinkSkill;
};

struct GemTipsOutsideBag : Bound<GemTipsOutsideBag, GemTipsOutsideBagView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_gemEquipInfoPage = CreateWidget<GemEquipInfoPage>(m_itemInfo); }
  void ShowItem(const ItemTipAsk& ask) override;

 private:
  Handle<GemEquipInfoPage> m_gemEquipInfoPage;
};

struct GemSkillLinkDesUI : Bound<GemSkillLinkDesUI, GemSkillLinkDesUIView, UIWindow> {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void Init(const ResDef::SkillBaseConfg& skill);
};
