// One divine beast: how it grows, what it is, and its breakthroughs.
#pragma once

#include <array>
#include <span>

#include "features/role/beasts/beast_growth_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/before_after.h"
#include "ui/beast_item/sheng_wu_item.h"
#include "ui/effect/replay.h"
#include "ui/growth/growth_price.h"
#include "ui/growth/growth_window.h"
#include "ui/growth/smelt_panel.h"
#include "ui/item_source/item_ways.h"
#include "ui/popup/celebration.h"
#include "ui/tabs/child_page_base.h"

namespace ResDef {
struct ShengWuUpLevelConfig;
struct ShengWuUpStarConfig;
}  // namespace ResDef

// Rows for attributes of the player, whose names say so: "主角攻击".
List<AttrRowData> HeroRows(std::span<const ResDef::ResAttrImpactData> now,
                           std::span<const ResDef::ResAttrImpactData> next);
// The colour of a quality, in a shade that can be read on the text's ground.
Color QualityOn(const Text& text, int32_t quality);
void ShowBeastQuality(Handle<Text> text, int32_t quality);
// Shows what a beast can do with its stars, and its picture.
void ShowBeastSkill(Handle<Text> text, Handle<Image> picture, Ptr<const ResDef::ShengWuUpStarConfig> star);

struct BeastTop : Bound<BeastTop, BeastTopView, GrowthTop> {
  void ShowBeast(const Ref<ShengWuData>& beast);
  void PlayNewStar() { m_item->PlayUpStarAnim(); }

 private:
  Handle<ShengWuItem> m_item;
};

// How many pieces of the beast the player has, and how many a star costs.
struct BeastChips : Bound<BeastChips, BeastChipsView, UIWindowWidget> {
  void BindMemberProperty() override { m_item = CreateWidget<ShengWuItem>(m_itemShengWu); }
  void Init(const Ref<ShengWuData>& beast, int32_t needed);  // `needed` 0: only how many there are

 private:
  Handle<ShengWuItem> m_item;
};

// The next step with its price, or why there is none.
struct BeastStep : Bound<BeastStep, BeastStepView, UIWindowWidget> {
  Delegate<void()> OnStep, OnToStars;
  void Offer(std::string_view name, const List<Price>& prices, bool isRed);
  void OfferActivation();
  void NeedStar(std::string_view why);
  void End(std::string_view why);
  void ShowChips(const Ref<ShengWuData>& beast, int32_t needed);

  void OnClickOpBtn() { OnStep(); }
  void OnClickGoUpStarBtn() { OnToStars(); }

 private:
  void ShowParts(bool isOffered, bool needsStar, bool isOver);
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  Handle<BeastChips> m_chips;
};

struct ShengWuUpUI : Bound<ShengWuUpUI, ShengWuUpUIView, GrowthWindow> {
  enum Page : int32_t { Level = 1, Refine, Star };
  void RegisterEvent() override;
  void OnCreate() override;
  void Init(int32_t beast);  // the window stays on its page

 private:
  void Refresh() override;
  void Browse(bool) override {}
  void OnLevel();
  void OnStar();

  int32_t m_id = 0;
  Handle<BeastTop> m_top;
  Handle<GameTimer> m_newStar;
};

// What the three pages have in common. A beast gives nothing until it is activated, so that is its first step.
struct BeastPage : ChildPageBase {
  void OnPageShowed(int32_t, int32_t) override { RefreshCurrentChildPage(); }
  void RefreshCurrentChildPage() override;

 protected:
  virtual void Refresh() = 0;
  Handle<BeastStep> MakeStep(Item<BeastStepView> place);
  void ToStars() { m_curSwitchPageMgr->SwichPage(ShengWuUpUI::Star); }
  virtual void Step() = 0;
  Ref<ShengWuData> m_beast;

 private:
  void TakeStep();
};

struct BeastLevelPage : Bound<BeastLevelPage, BeastLevelPageView, BeastPage> {
  void BindMemberProperty() override { m_step = MakeStep(m_itemStep); }
  void RegisterEvent() override;
  void OnHidden() override { StopSparks(); }
  void OnDestroy() override { StopSparks(); }
  void OnClickHelpBtn();
  void OnClickHelpCharacBtn();

 private:
  void Refresh() override;
  void Step() override;
  void PlayUp();
  void Spark();  // lets the next row of attributes sparkle
  void StopSparks();

  Handle<BeastStep> m_step;
  std::vector<Handle<AttrRow>> m_attrs;
  std::array<Handle<UIEffectGo>, 2> m_flashes;
  std::vector<Handle<UIEffectGo>> m_sparks;
  size_t m_nextSpark = 0;
  Handle<GameTimer> m_sparkling;
};

struct ShengWuUpStarItem : Bound<ShengWuUpStarItem, ShengWuUpStarItemView, UIWindowWidget> {
  void Init(const ResDef::ShengWuUpStarConfig& star, bool isLocked);

 private:
  std::vector<Handle<StarItem>> m_stars;
};
struct BeastStarPage : Bound<BeastStarPage, BeastStarPageView, BeastPage> {
  void BindMemberProperty() override { m_step = MakeStep(m_itemStep); }
  void OnPageShowed(int32_t, int32_t) override;

 private:
  void Refresh() override;
  void Step() override;
  void ShowAttributes();
  void ShowAllStars();

  Handle<BeastStep> m_step;
  std::vector<Handle<StarItem>> m_oldStars, m_newStars;
  std::vector<Handle<AttrRow>> m_attrs;
  std::vector<Handle<ShengWuUpStarItem>> m_levels;
  int32_t m_seenBeast = 0, m_seenStar = -1;
};

struct BeastRefinePage : Bound<BeastRefinePage, BeastRefinePageView, BeastPage> {
  void BindMemberProperty() override;
  void OnClickRefineOneBtn() { RefineTimes(1); }
  void OnClickRefineFiveBtn() { RefineTimes(5); }
  void OnClickRefineHelpCharacBtn();

 private:
  void Refresh() override;
  void Step() override;  // the breakthrough
  void ShowAttributes();
  void ShowMaterial();  // tells what the chosen material does
  void ShowBreakthrough();
  void RefineTimes(int32_t times);

  Handle<BeastStep> m_step;
  Handle<SmeltPanel> m_smelt;
};

struct ShengWuTuJianDescUI : Bound<ShengWuTuJianDescUI, ShengWuTuJianDescUIView, UIWindow>, ShowsBeast {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override;
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void Init(int32_t beast);                                // shows the beast at its highest level
  void ShowBeast(const Ref<ShengWuData>& beast) override;  // shows the beast as it is
  void OnClickHelpBtn();
  void OnClickHelpCharacBtn();

 private:
  void Show(const Ref<ShengWuData>& beast, Ptr<const ResDef::ShengWuUpLevelConfig> level,
            Ptr<const ResDef::ShengWuUpStarConfig> star);
  Handle<ShengWuItem> m_item;
  Handle<ItemWays> m_ways;
  std::vector<Handle<AttrRow>> m_attrs;
};

// Opened by name: {old level, quality, beast} for a level, {beast, old level} for refining.
struct ShengWuBreakSuccessUI
    : Bound<ShengWuBreakSuccessUI, ShengWuBreakSuccessUIView, Celebration<ShengWuBreakSuccessUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;

 private:
  void ShowLevel(int32_t oldLevel, int32_t quality);
  void ShowRefining(const ShengWuData& beast, int32_t oldLevel);
  Handle<ShengWuItem> m_item;
  Handle<BeforeAfter> m_change;
};
