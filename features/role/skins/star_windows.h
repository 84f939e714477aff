// The windows that show a new skin, a skin that can get a star, and a skin that has just got one.
#pragma once

#include "features/role/skins/good_news.h"
#include "features/role/skins/star_windows_ui.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/skin_item/skin_skills.h"

class UIActorWidget;
namespace ResDef {
struct XianFaBaseConfig;
}

struct FashionItem : Bound<FashionItem, FashionItemView, UIEventItem<FashionItem>> {
  // Shows the skin as it looks on the player.
  void InitItem(const Ref<FashionInfo>& info);
  // For lists that also show skins the player lacks: those are dark, his own have a mark for each star.
  void ShowOwned();

 private:
  void OnClick(Handle<FashionItem>);
  Ref<FashionInfo> m_info;
  std::vector<Handle<StarItem>> m_stars;
};

struct SkinPrice : Bound<SkinPrice, SkinPriceView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_skin = CreateWidget<FashionItem>(m_itemSkin); }
  void Show(const Ref<FashionInfo>& skin, uint32_t neededStar);

 private:
  Handle<FashionItem> m_skin;
};

struct FashionActiveUI : Bound<FashionActiveUI, FashionActiveUIView, GoodNews<FashionActiveUI>> {
  bool PopsIn() override { return false; }
  void Init(uint32_t fashionID);  // for clothes and guns
  void InitPlantFashionUI(uint32_t fashionID);
  void Init(Ptr<const ResDef::XianFaBaseConfig> spell);
  void OnDestroy() override;

 private:
  UIActorWidget& Figure();
  void ShowSkills(uint32_t fashionID, bool areOfWeapon);

  Handle<UIActorWidget> m_figure;
  bool m_isPlant = false;
};

struct SkinStarSkill : Bound<SkinStarSkill, SkinStarSkillView, UIWindowWidget> {
  // Hidden when the next star has no such skill. `isOwn`: the skill that only this weapon has.
  void InitWidget(const FashionInfo& skin, bool isOwn);

 private:
  void ShowIcon(Handle<SkillItem>& icon, Handle<Node> place, Ptr<const ResDef::BuildConfig> skill,
                bool isUnlocked);
  Handle<SkillItem> m_now;
  Handle<SkillItem> m_next;
};

struct FashionUpStarUI : Bound<FashionUpStarUI, FashionUpStarUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(uint32_t fashionID);
  void RefreshUI();  // closes the window when there is nothing more to reach
  void OnClickUpStarBtn();

 private:
  void ShowCosts();
  void OnFashionStarUpSuccess(uint32_t fashionID, uint32_t oldStar);

  Ref<FashionInfo> m_skin;
  Handle<FashionItem> m_icon;
  Handle<FashionStarNode> m_nowStars;
  Handle<FashionStarNode> m_nextStars;
  Handle<SkinStarSkill> m_ownSkill;
  Handle<SkinStarSkill> m_skill;
  std::array<Handle<PlantUpLvCostItem>, 2> m_costs;
  std::array<Handle<SkinPrice>, 2> m_parents;  // for a hybrid's skin: its parents' skins, in place of things
  std::vector<Handle<AttrRow>> m_attrs;
};

struct FashionStarUpSuccessUI
    : Bound<FashionStarUpSuccessUI, FashionStarUpSuccessUIView, GoodNews<FashionStarUpSuccessUI>> {
  void InitUI(uint32_t fashionID, uint32_t oldStar);
};
