// The page of one battle pass: level, levels to come with their rewards, and what can be bought. Each pass is a
// class that says how it differs, with a layout that copies this one's (widget HomePassPage : PassPage):
//
//   struct HomePassPage : PassPage {
//     HomePassPage() : PassPage({.Activity = ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING}) {}
//   };
//
// and becomes a tab of a window with passes: AddPassTab(PassWindow::Team, {.Page = 2, .Bind =
// &BindPage<HomePassPage>, ...}).
#pragma once

#include "features/shop/passes/pass_row.h"
#include "ui/look/animation_helper.h"
#include "ui/tabs/activity_tabs.h"

// Where the list of levels leads.
enum class PassListLeads {
  Nowhere,  // it opens at its top
  ToClaim,  // it opens at what can be claimed or his level, but at the next one when a column that he bought is
            // done
  MovesOn,  // to what can be claimed or his level, with each change, too
};

struct PassStyle {
  ResDef::ActivityType Activity{};
  int32_t TimeText = 21001322;   // how long the round still takes
  int32_t OwnedText = 21001320;  // a tip: the player has bought this already
  // In place of the pass's own words, with the score that this level takes: before and at the last level.
  int32_t NextText = 0, LastText = 0;
  // Columns are bought on the page itself; else in TeamZhanLingBuyUI, where levels are sold, too.
  bool SellsHere = true;
  bool HasTotal = true;           // a button there shows what each column gives in all
  int32_t UnlockText = 21002064;  // the button that leads there
  PassListLeads Leads = PassListLeads::ToClaim;
  int32_t LastRows = 4;                // while one of so many is in sight, no great level is announced
  ResDef::AnimationHelperType Rows{};  // how the rows come in; none: they are there at once
  PassNumber Reached{}, Ahead{};       // the numbers of reached levels, and of those ahead
};

struct PassPage : Bound<PassPage, PassPageView, ChildPageBase> {
  explicit PassPage(PassStyle style) : m_style(style) {}

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickOneKeyGetBtn();
  void OnClickBuyStarBtn() { Buy(ZhanLingType::ZHANLING_TYPE_STAR); }
  void OnClickBuyBestBtn() { Buy(ZhanLingType::ZHANLING_TYPE_SUPER); }
  void OnClickUnlockBtn();
  void OnClickBuyLevelBtn();
  void OnClickAccumulateGainBtn();

 protected:
  Ref<ZhanlingData> Pass() const;
  virtual void Refresh();  // called after each change of the pass

 private:
  void OnChange(ResDef::ActivityType activity);
  void ShowHead(const Ref<ZhanlingData>& pass);
  void ShowLevels(const Ref<ZhanlingData>& pass);
  void ShowButtons(const Ref<ZhanlingData>& pass);
  void ShowRow(PassRow& row, const ZhanlingData::Level& level);
  void LookAhead();
  void Buy(ZhanLingType column);

  const PassStyle m_style;
  Handle<UILoopListViewWidget<PassRow>> m_rows;
  Handle<PassRow> m_recommended;
  AnimationHelper m_comesIn;
  int32_t m_rowsThatCameIn = 0;
  bool m_isFirst = true;        // the rows come in one after another
  ZhanlingData::Level m_ahead;  // the great level below the list
};

// Shows the player's level on its badge, in the colours of the dearest column that he owns.
void ShowPassLevel(const Ref<ZhanlingData>& pass, Handle<Image> badge, Handle<Text> level);
// Shows how far the player is to the next level. The last one needs nothing more.
void ShowPassScore(const Ref<ZhanlingData>& pass, Handle<Slider> bar, Handle<Text> words);

// --- What is bought for any pass

// Shows the price, or that the player has it, in grey. Without data of the goods the button stays as it was.
void ShowPassPrice(const ZhanlingData& pass, ZhanLingType column, Handle<Button> button, Handle<Text> price);
void BuyPass(const ZhanlingData& pass, ZhanLingType column, int32_t ownedText = 21001320);
// What a column brings beside its rewards. The farm's pass gives privileges of the farm; those of others come from
// the server.
std::string PassPrivilegeOf(const ZhanlingData& pass, ZhanLingType column);
// These open the windows that sell, or tell why there is nothing to buy.
void OfferPass(ResDef::ActivityType activity);
void OfferPassLevels(ResDef::ActivityType activity);

// --- The windows with passes

enum class ZhanLingPageType : int32_t { MXZN = 1, SWZN, PVPZN };             // ZhanLingMainUI
enum class TeamElementZhanLingType : int32_t { TeamPage = 1, ElementPage };  // TeamElementZhanLingMainUI

enum class PassWindow { Usual, Team };
void AddPassTab(PassWindow window,
                const ActivityTab& tab);  // called when the game starts; tabs stand in the order of their pages
const std::vector<ActivityTab>& PassTabs(PassWindow window);
bool IsPassWindowRed(PassWindow window);  // one of the window's tabs is there and red
