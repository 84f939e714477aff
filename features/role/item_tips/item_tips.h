// The tips of goods, which a tap on any icon opens by what the item does (ui/item/item_tip.h), and the windows in
// which it is used or broken down. From the bag they say what can be done with it.
#pragma once

#include "features/role/item_tips/item_tips_ui.h"
#include "game/item_use/item_use.h"
#include "game/player/player_data_base.h"
#include "ui/item/gm_grant.h"
#include "ui/item/item_tip.h"
#include "ui/item/reward_item.h"
#include "ui/item/tip_frame.h"
#include "ui/item_source/item_ways.h"
#include "ui/window/tip_layer.h"

namespace ResDef {
struct GoodsConfig;
struct PetBaseConfig;
struct PlantConfig;
struct XianFaBaseConfig;
}  // namespace ResDef
class CountPicker;
struct AttrRow;
struct CommTitleWidget;
struct CommonAttrItem;
struct FashionInfo;
struct FashionStarNode;
struct PlantAttrTypeItem;
struct SkillItem;
struct UIActorWidget;
struct VideoBtnItem;

// False once the player has used the item up, sold it or broken it down. Windows that offer it close then.
bool IsInBag(const ItemInfo& item);

struct ItemTipsUI : Bound<ItemTipsUI, ItemTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnClickUseBtn();
  void OnClickBreakDownBtn() { BreakDown(); }

 private:
  void ShowIcon();
  void ShowButtons();
  void BreakDown();
  bool Jump();  // false: the item leads nowhere

  ItemTipAsk m_ask;
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  Handle<TipFrame> m_frame;
  Handle<RewardItem> m_iconItem;
  Handle<VideoBtnItem> m_videoBtn;
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
};

struct ItemDecomposeConfirmUI : Bound<ItemDecomposeConfirmUI, ItemDecomposeConfirmUIView, UIWindow> {
  static constexpr int32_t kQuestion = 20751001;          // break down {0} of {1} for {2} of {3}?
  static constexpr int32_t kQuestionWhenOver = 21007061;  // as above, for items whose activity has ended

  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void InitUI(Ptr<const ResDef::GoodsConfig> goodsCfg, const Ref<ItemInfo>& goodsInfo,
              int32_t question = kQuestion);
  void OnClickConfirmBtn();

  // Opens the window; nothing happens without an item.
  static void Ask(Ptr<const ResDef::GoodsConfig> goodsCfg, const Ref<ItemInfo>& goodsInfo,
                  int32_t question = kQuestion);

 private:
  void OnBag();
  void Refresh();

  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  Ref<ItemInfo> m_goodsInfo;
  int32_t m_question = kQuestion;
  Handle<RewardItem> m_rewardItemLeft;
  Handle<RewardItem> m_rewardItemRight;
};

struct UseGoodsUI : Bound<UseGoodsUI, UseGoodsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnClickUseBtn();

 private:
  void ShowButtons();
  void ShowInformation();
  void ShowCount();
  void AskForContents();
  void OnContents(Ref<net::CSGetBootyCfgRes> contents);
  void OnOdds(const net::CSQueryBootyRatioRes& odds);

  ItemTipAsk m_ask;
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  uint32_t m_bootyId = 0;  // 0: the contents aren't shown
  CountPicker* m_picker = nullptr;
  Handle<TipFrame> m_frame;
  Handle<RewardItem> m_rewardItem;
  std::vector<Handle<RewardItem>> m_showList;
  Ref<net::CSGetBootyCfgRes> m_contents;
};

struct BoxCustomUseUI;

struct BoxCustomUseItem : Bound<BoxCustomUseItem, BoxCustomUseItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitItem(const Ref<BootyBaseShowData>& data, BoxCustomUseUI& parent);
  // `left`: what may still be picked from the whole chest.
  void ShowLimits(int32_t left);

  int32_t Picked() const;
  int32_t ItemId() const { return m_curShowData->ItemId; }

 private:
  Handle<RewardItem> m_curReward;
  Ref<BootyBaseShowData> m_curShowData;
  CountPicker* m_picker = nullptr;
  int32_t m_left = 0;
};

struct BoxCustomUseUI : Bound<BoxCustomUseUI, BoxCustomUseUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  void OnCreate() override;
  void RegisterEvent() override;
  void Init(const Ref<ItemInfo>& goodsInfo, const Ref<BootyBaseShowData>& showData);
  void OnClickConfirmBtn();

  void ShowPicks();

 private:
  void ShowRows(const std::vector<Ref<BootyBaseShowData>>& rewards);
  void OnContents(Ref<net::CSGetBootyCfgRes> contents);
  int32_t Picked() const;

  Ref<ItemInfo> m_goodsInfo;
  Ref<BootyBaseShowData> m_showData;
  uint32_t m_bootyId = 0;
  int32_t m_canPickTotal = 0;
  std::vector<Handle<BoxCustomUseItem>> m_customItems;
};

struct PlantItemTipsUI : Bound<PlantItemTipsUI, PlantItemTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnDestroy() override;

 private:
  void ShowPlant(const ResDef::PlantConfig& plant);
  void ShowPet(const ResDef::PetBaseConfig& pet);
  template <class Row>
  void ShowKind(const Row& row, const std::string& qualityPicture);

  Handle<TipFrame> m_frame;
  Handle<RewardItem> m_iconItem;
  Handle<PlantAttrTypeItem> m_attrTypeItem;
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<SkillItem>> m_skillItems;
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
};

struct StyleTipsUI : Bound<StyleTipsUI, StyleTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnClickGoUseBtn();

 private:
  void OnBag();
  void ShowPreview(int32_t styleId);
  void ShowAttributes(int32_t styleId);

  ItemTipAsk m_ask;
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  Handle<CommTitleWidget> m_titleItem;
  std::vector<Handle<AttrRow>> m_tipsAttrItem;
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
};

struct ItemTipSkill : Bound<ItemTipSkill, ItemTipSkillView, UIWindowWidget> {
  using UIWindowBase::Show;
  // Hidden, with the answer false, when there is no such skill.
  bool Show(uint32_t buildId, std::string_view name = {}, std::string_view tag = {});
  void OnClickTipBtn() { OnTip(); }
  Delegate<void()> OnTip;

 private:
  Handle<SkillItem> m_skill;
};

// The skin that an item unlocks, as this player has it or the one who wears it.
struct SkinTip {
  explicit SkinTip(const ItemTipAsk& ask);
  // The skin's own name when the tip was asked for the skin, else the item's.
  std::string Name(const ItemTipAsk& ask) const;
  Ref<FashionInfo> Skin;  // none for an unknown skin
  RoleBodyType Body{};
};
// Shows what the skin gives at its present star, and its description.
void ShowSkinAttrs(UIWindowBase& window, std::vector<Handle<CommonAttrItem>>& rows, Handle<Node> place,
                   Item<CommonAttrItemView> row, const FashionInfo& skin);

struct FashionItemTipsUI : Bound<FashionItemTipsUI, FashionItemTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnClickUseBtn();

 private:
  void ShowSkin();
  void ShowFigureOf(const FashionInfo& skin, RoleBodyType body);
  void ShowSpell();
  void ShowSpellAt(const ResDef::XianFaBaseConfig& spell, int32_t level);
  void ShowSkills(bool isOwn);

  ItemTipAsk m_ask;
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  Ref<FashionInfo> m_fashionInfo;
  Handle<PlantAttrTypeItem> m_attrTypeItem;
  Handle<FashionStarNode> m_fashionStarNode;
  Handle<ItemTipSkill> m_currSkillItem, m_currFeatureItem;
  Handle<UIActorWidget> m_actorModel;
  Handle<VideoBtnItem> m_videoBtn;
  std::vector<Handle<CommonAttrItem>> m_attrItemList;
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
};

struct BgFashionItemTipsUI : Bound<BgFashionItemTipsUI, BgFashionItemTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;
  void OnClickUseBtn();

 private:
  ItemTipAsk m_ask;
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
  Ref<FashionInfo> m_fashionInfo;
  std::vector<Handle<CommonAttrItem>> m_attrItemList;
  Handle<ItemWays> m_ways;
  Handle<GmGrant> m_grant;
};
