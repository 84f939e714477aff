// The hall with its pages, and the small windows about a box. Others open them by name:
//
//   DrawPlantBlessingUI {box}, or {0, activity}: the plant that the blessing or the wish gives
//   DrawPlantChancePreviewUI {box}: what is in it, and how often it comes; box 0 stands for hatching
#include <algorithm>
#include <cmath>
#include <map>

#include "config/rows/build.h"
#include "config/rows/divine_beast.h"
#include "config/rows/function.h"
#include "core/singleton/game_parts.h"
#include "features/plants/nature_call/nature_call_page.h"
#include "features/plants/summons/box_page.h"
#include "features/plants/summons/draw_result.h"
#include "features/plants/summons/summon_button.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IShengWuUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/summons/nature_call.h"
#include "game/summons/star_sky_wish.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/nature_call.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "proto/result.h"
#include "proto/wishing_well.h"
#include "ui/beast_item/beast_quality.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::DrawPanelType;
using ResDef::FuncType;

// --- the hall

struct DrawCardMainUI : Bound<DrawCardMainUI, DrawCardMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override;
  void OnCreate() override;
  // The enum's value serves as the page number, here as in the table of tabs. m_pages exists only
  // from OnCreate on, so the window must be created before this is called.
  void SwitchPage(DrawCardUIPageType page) { m_pages->ShowPage(static_cast<int32_t>(page)); }
  // The player sees here what he has paid for, so the back key doesn't close the hall meanwhile.
  bool IsFixedUI() override { return m_goMask->ActiveSelf() || ShopNetMgr::Instance().IsBoxAwaited(); }
  // The button obeys the same lock as the back key: while the mask is up or a bought box is
  // awaited, a tap does nothing.
  void OnClickCloseBtn() {
    if (!IsFixedUI()) Close();
  }

 private:
  void RefreshRed() { m_pages->RefreshRed(); }
  void OnSwitch(int32_t, int32_t page);
  void ShowMask(bool isShown) { m_goMask->SetActive(isShown); }
  void ShowTabs(bool isShown) { m_goTabContent->SetActive(isShown); }

  Ref<ActivityTabs> m_pages;
  Handle<CurrencyDisplayBlock> m_purse;
};

void DrawCardMainUI::RegisterEvent() {
  // The tabs' red points depend on boxes, the bag, likes and hatching, so news about one of these
  // makes all tabs look again.
  RefreshOn<&DrawCardMainUI::RefreshRed>(
      IShopLogicEvent_Event::OnBuyBoxSrvDataChange, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
      IDrawCardUI_Event::OnUpdateUpPoolLikeData, IDrawCardUI_Event::UpdateNatureCallData);
  AddUIEvent<&DrawCardMainUI::ShowMask>(IDrawCardUI_Event::OnIsAnimationingChange);
  AddUIEvent<&DrawCardMainUI::ShowTabs>(IDrawCardUI_Event::SetTabActiveAction);
}
void DrawCardMainUI::OnCreate() {
  constexpr int32_t kSound = 1014;
  using enum DrawCardUIPageType;
  // The page numbers must be those of the enum, since SwitchPage and OnSwitch cast the same
  // values. The tab of the plant box is there even while its function is closed; OnSwitch does
  // that check when the player goes to it.
  static const ActivityTab kTabs[] = {
      {.Page = static_cast<int32_t>(NatureCall),
       .Function = FuncType::FUNC_TYPE_NATURE_CALL,
       .Bind = &BindPage<NatureCallPage>,
       .IsThere = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_NATURE_CALL); },
       .IsRed = [] { return NatureCallData().CheckHaveRed(); }},
      {.Page = static_cast<int32_t>(PlantBox),
       .Function = FuncType::FUNC_TYPE_DRAW_PLANT_BOX,
       .Bind = &BindPage<DrawPlantBoxPage>,
       .IsThere = [] { return true; },
       .IsRed = &IsBoxRed},
      {.Page = static_cast<int32_t>(UpBox),
       .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX,
       .Bind = &BindPage<DrawUpBoxPage>,
       .IsThere = &HasLimitedBox,
       .IsRed = &IsLimitedBoxRed},
  };
  SetFit(m_rectContent, true);
  // The purse is made before the tabs, and the switch action is added before Make, because
  // OnSwitch writes to m_purse and would miss a page that is chosen earlier.
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  m_pages = MakeRef<ActivityTabs>(m_goTabContent, m_tfActivityNodeContent, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&DrawCardMainUI::OnSwitch>(this));
  m_pages->Make(kTabs, m_itemTab);
  UIButton::PlaySound(kSound);
}
// Fits the purse to the page, then turns the player back from a plant box that isn't open yet.
void DrawCardMainUI::OnSwitch(int32_t old, int32_t page) {
  if (page == static_cast<int32_t>(DrawCardUIPageType::NatureCall)) {
    // An item of 0 means that none is configured: the purse then gets an empty list beside the
    // diamonds, not a list with item 0 in it.
    const int32_t item = NatureCallTables().GetParam(NatureCallParam::HatchItem);
    m_purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
    return m_purse->SetShowItemType(item == 0 ? std::vector<int32_t>() : std::vector<int32_t>{item});
  }
  const bool isLimited = page == static_cast<int32_t>(DrawCardUIPageType::UpBox);
  ShowTickets(*m_purse, isLimited ? DrawPanelType::DRAW_PANEL_TYPE_UP : DrawPanelType::DRAW_PANEL_TYPE_COMMOD);
  // Only a move to the plant box from another page reaches the check below; for the first page
  // (kNone) there is nothing to go back to. Going back can't bounce: the old page is then hatching
  // or the limited box, and both return before the check.
  if (isLimited || old == page || old == SwitchPageMgr::kNone) return;
  if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_DRAW_PLANT_BOX, true)) m_pages->SwichPage(old);
}

// --- the plant that the blessing gives

struct DrawPlantBlessingUI : Bound<DrawPlantBlessingUI, DrawPlantBlessingUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void OnClickConfirmBtn();

 private:
  void OfferBlessings();
  void OfferWishes();
  struct Candidate {
    int32_t Plant;
    uint32_t Prize = 0;  // the prize of a wish: two prizes may bring the same plant
  };
  void ShowCards(const std::vector<Candidate>& candidates);
  void ReadChoice();  // reads the choice that the server knows
  void Choose(int32_t plant);
  void OnTap(Handle<PlantCardItem> card);

  int32_t m_boxID = 0;
  uint32_t m_activity = 0;  // the activity of a wish; 0: this is a blessing
  int32_t m_plant = 0;      // the choice; 0: none
  // Needed beside m_plant because a wish is sent by its prize, and the plant alone doesn't tell
  // which prize was meant.
  uint32_t m_prize = 0;     // the prize that was tapped
  int32_t m_chosen = 0;     // the plant that the server knows
  Handle<PlantCardItem> m_selected;
  std::vector<Handle<PlantCardItem>> m_cards;
};

// Shows a plant to choose, with an outline in the colour of its quality around its name.
static void ShowOffered(PlantCardItem& card, int32_t plant) {
  // The card is filled even for a plant without a row; only the outline is then left as it was.
  card.RefreshData(plant, 0);
  const auto row = PlantTables().GetPlantConfig(plant);
  if (!row) return;
  const std::string color = UICommonCfg::GetQualityOutlineColorText(static_cast<int32_t>(row->Quality));
  if (!color.empty()) VqUIUitl::SetQexOutlineColor(card.m_textName->GetNode(), ReadColor(color));
}

void DrawPlantBlessingUI::RegisterEvent() {
  // Both events lead to the same method, since m_activity decides there which data is read.
  AddUIEvent<&DrawPlantBlessingUI::ReadChoice>(IShopLogicEvent_Event::OnBuyBoxSrvDataChange);
  AddUIEvent<&DrawPlantBlessingUI::ReadChoice>(IStarSkyWishUI_Event::NotifyWishingWellData);
}
// {7} asks for the blessing of box 7, {0, 12} for the wish of activity 12; a second number other
// than 0 always makes it a wish. ReadChoice comes last because it marks the cards and fills
// m_selected, so both must be there.
void DrawPlantBlessingUI::OnAsked(const std::vector<int32_t>& numbers) {
  m_boxID = numbers.empty() ? 0 : numbers[0];
  m_activity = numbers.size() > 1 ? static_cast<uint32_t>(numbers[1]) : 0;
  m_selected = CreateWidget<PlantCardItem>(m_itemSelected, false);
  m_activity != 0 ? OfferWishes() : OfferBlessings();
  ReadChoice();
}
// An unknown box leaves the window without tips and cards. The candidates keep prize 0, as a
// blessing is sent by its plant.
void DrawPlantBlessingUI::OfferBlessings() {
  constexpr int32_t kFills = 20710005;
  DrawCardDataMgr::Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxID);
  if (!box) return;
  m_textTips->SetText(G::R(kFills, box->BlessingCnt));
  std::vector<Candidate> candidates;
  for (const auto& wish : DrawCardData().GetBuyBoxWishConfigByBoxId(box->WishPoolID))
    candidates.push_back({wish->PlantID});
  ShowCards(candidates);
}
void DrawPlantBlessingUI::OfferWishes() {
  const StarSkyWishDataMgr& wishes = StarWishes();
  m_textTips->SetText(wishes.StarSkyWishCfg ? wishes.StarSkyWishCfg->Text : "");
  std::vector<Candidate> candidates;
  // The prize travels with its plant to the card, so that a tap can tell which prize to ask the
  // server for.
  for (const auto& prize : wishes.StarSkyWishBigCfgs)
    candidates.push_back({static_cast<int32_t>(prize->PlantID), prize->BootyID});
  ShowCards(candidates);
}
void DrawPlantBlessingUI::ShowCards(const std::vector<Candidate>& candidates) {
  ShowAll(m_cards, candidates, m_tfWishPoolContent, m_itemCard, [&](PlantCardItem& card, auto& candidate) {
    ShowOffered(card, candidate.Plant);
    // OnTap reads this parameter back as uint32_t, so the type of Prize and the type read there
    // must stay the same.
    card.BindClickEvent<&DrawPlantBlessingUI::OnTap>(this, candidate.Prize);
    card.SetDetailsButtonActive(true);
    // The plant is copied into the delegate: the list of candidates is a local of the caller and
    // is gone by the time the player taps.
    card.OnDetails = Delegate<void()>::Fn(this, [plant = candidate.Plant] {
      const int32_t level = PlantTables().GetItemMaxMergeLv(plant);
      GameEvent::Get<IPlantUI>().ShowPlantChipTipsUI(plant, level);
    });
  });
}

// Runs when the window opens and again whenever new data arrives. A choice known to the server
// replaces a tap that wasn't confirmed. Without a record of the box, m_chosen keeps its value,
// which is 0 at first.
void DrawPlantBlessingUI::ReadChoice() {
  if (m_activity != 0) {
    const StarSkyWishDataMgr& wishes = StarWishes();
    auto prize = wishes.BigReward ? wishes.GetBigPrizeCfg(wishes.BigReward->BootyID) : nullptr;
    if (!prize) return Choose(m_plant);  // until the server names a prize, the player's tap counts
    m_chosen = static_cast<int32_t>(prize->PlantID);
  } else if (DrawCardDataMgr::Record record = DrawCardData().GetDrawCardPoolData(m_boxID)) {
    m_chosen = record->BlessPlantData->BlessPlantID;
  }
  Choose(m_chosen);
}
// Changes only what is shown and m_plant; nothing is sent before the player confirms. Plant 0
// hides the big card, shows the hint that nobody is selected and, as no card bears plant 0, clears
// the marks.
void DrawPlantBlessingUI::Choose(int32_t plant) {
  m_plant = plant;
  m_goNotSelect->SetActive(plant == 0);
  m_selected->Show(plant != 0);
  if (plant != 0) ShowOffered(*m_selected, plant);
  for (Handle<PlantCardItem> card : m_cards) card->SetSelectActive(card->PlantID() == plant);
}
void DrawPlantBlessingUI::OnTap(Handle<PlantCardItem> card) {
  constexpr int32_t kSound = 1016;
  UIButton::PlaySound(kSound);
  m_prize = card->EventParam1<uint32_t>();
  // A second tap takes the choice back: with plant 301 chosen, a tap on 301 gives 0 and a tap on
  // 305 gives 305.
  Choose(card->PlantID() == m_plant ? 0 : card->PlantID());
}
// Without a choice the window stays open and shows a tip. A choice that the server already knows
// closes it without a request.
void DrawPlantBlessingUI::OnClickConfirmBtn() {
  constexpr int32_t kNobody = 21130009;
  if (m_plant == 0) return ShowTip(kNobody);
  if (m_plant != m_chosen && m_activity == 0) {
    DrawCardNetMgr::Instance().SendSelectBlessHreo(m_boxID, static_cast<uint32_t>(m_plant));
  } else if (m_plant != m_chosen) {
    // m_prize fits m_plant here: the plant differs from the server's only after a tap, and OnTap
    // sets both.
    StarSkyWishNetMgr::Instance().WishingWellChooseBigPrizeReq(m_activity, m_prize);
  }
  Close();
}

// --- odds

namespace {
// A plant or a beast with its share of the whole, where 1 is certain: a Part of 0.025 counts as
// 2.5 in the percentage of a title.
struct Chance {
  int32_t Id = 0;
  float Part = 0;
};
using Chances = std::vector<Chance>;

// A row with as many plants as stand side by side. The first row of a quality bears its name.
struct ChanceRow {
  static constexpr size_t kMost = 4;
  std::string Title{};
  Chances Shown{};
  bool AreBeasts = false;
};
}  // namespace

// A beast in the list of odds. The number is kept and the tap bound before the row is looked up,
// so a beast without a row still answers a tap, though its picture and name aren't set.
struct ShengwuOddItem : Bound<ShengwuOddItem, ShengwuOddItemView, UIEventItem<ShengwuOddItem>> {
  void InitItem(int32_t beast) {
    m_beast = beast;
    BindClickEvent<&ShengwuOddItem::OnTap>(this);
    auto row = ShengWuTables().GetBaseConfig(beast);
    if (!row) return;
    UISpriteHelper::SetSprite(m_imgFrame, ShengWuHelper::GetShengWuIconFrame(static_cast<int32_t>(row->Quality)));
    UISpriteHelper::SetSprite(m_imgIcon, row->Icon);
    m_textName->SetText(row->ItemName);
  }
  void OnTap(Handle<ShengwuOddItem>) { GameEvent::Get<IShengWuUI>().ShowShengWuTuJianDescUI(m_beast); }

 private:
  int32_t m_beast = 0;
};

// One row of the list, able to show plants or beasts. InitItem sets both sides each time, so that
// nothing of a row shown before stays visible.
struct DrawCardChanceGroupItem
    : Bound<DrawCardChanceGroupItem, DrawCardChanceGroupItemView, UILoopItemWidget<DrawCardChanceGroupItem>> {
  void InitItem(const ChanceRow& row) {
    const auto count = static_cast<int32_t>(row.Shown.size());
    m_textName->SetActive(!row.Title.empty());
    m_textName->SetText(row.Title);
    m_tfCards->SetActive(!row.AreBeasts);
    m_tfBeasts->SetActive(row.AreBeasts);
    // The kind that isn't shown is cut to 0 widgets. The loops below count widgets but index
    // row.Shown, so neither list may be longer than the row.
    AdjustIconNum(m_plants, row.AreBeasts ? 0 : count, m_tfCards, m_itemCard);
    AdjustIconNum(m_beasts, row.AreBeasts ? count : 0, m_tfBeasts, m_itemBeast);
    for (size_t i = 0; i < m_beasts.size(); ++i) m_beasts[i]->InitItem(row.Shown[i].Id);
    for (size_t i = 0; i < m_plants.size(); ++i) {
      ShowOffered(*m_plants[i], row.Shown[i].Id);
      m_plants[i]->BindClickEvent<&DrawCardChanceGroupItem::OnTap>(this);
    }
  }
  void OnTap(Handle<PlantCardItem> card) { ShowPlantTip(card->PlantID(), 0); }

 private:
  std::vector<Handle<PlantCardItem>> m_plants;
  std::vector<Handle<ShengwuOddItem>> m_beasts;
};

struct DrawPlantChancePreviewUI : Bound<DrawPlantChancePreviewUI, DrawPlantChancePreviewUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_rows = CreateWidget<UILoopListViewWidget<DrawCardChanceGroupItem>>(m_scrollPlants->GetNode());
  }
  void OnAsked(const std::vector<int32_t>& numbers) override;

 private:
  void ShowBox(const net::CSBuyBoxConfigEntry& box);
  void ShowHatching();
  enum class Pool { Plants, Beasts, Hatching };
  void ShowGroups(Pool pool);

  std::map<int32_t, Chances, std::greater<>> m_groups;  // by quality, the best first
  Handle<UILoopListViewWidget<DrawCardChanceGroupItem>> m_rows;
};

// Groups are cleared first, because ShowBox and ShowHatching only add to them and a second request
// would otherwise count twice. An unknown box fills in nothing.
void DrawPlantChancePreviewUI::OnAsked(const std::vector<int32_t>& numbers) {
  const int32_t boxID = numbers.empty() ? 0 : numbers[0];
  m_groups.clear();
  if (boxID == 0) return ShowHatching();
  if (DrawCardDataMgr::Box box = DrawCardData().GetDrawCardPoolCfgEntry(boxID)) ShowBox(*box);
}
// Gives 0 for an unknown plant, which ShowHatching takes as a sign to leave it out.
static int32_t QualityOf(int32_t plant) {
  auto row = PlantTables().GetPlantConfig(plant);
  return row ? static_cast<int32_t>(row->Quality) : 0;
}
// Groups the entries by the quality that the configuration names, not by the plant's own row,
// since an entry may be a beast.
void DrawPlantChancePreviewUI::ShowBox(const net::CSBuyBoxConfigEntry& box) {
  constexpr int32_t kBeasts = 2;
  auto look = DrawCardData().GetDrawCardResourceCfgEntry(box.ResourceID);
  m_textDesc->SetText(look ? G::R(look->RuleTextID) : "");
  auto pool = Pool::Plants;
  for (const auto& entry : DrawCardData().GetChanceCfgListByChancePoolID(box.CardPoolID)) {
    m_groups[entry->ShowQuality].push_back({static_cast<int32_t>(entry->ShowID), entry->Chance});
    // A single entry of beasts turns the whole pool into beasts: titles and widgets are chosen
    // once for all rows, so a pool is expected to hold one kind.
    if (entry->CardPoolType == kBeasts) pool = Pool::Beasts;
  }
  ShowGroups(pool);
}
void DrawPlantChancePreviewUI::ShowHatching() {
  constexpr int32_t kRules = 20430001;
  m_textDesc->SetText(G::R(kRules));
  for (const auto& entry : NatureCallData().GetNatureCallChanceEntryList()) {
    const auto plant = static_cast<int32_t>(entry->PlantID);
    // Plants left out here are missing from the sum in the title, too.
    if (QualityOf(plant) != 0) m_groups[QualityOf(plant)].push_back({plant, entry->Chance});
  }
  ShowGroups(Pool::Hatching);
}
void DrawPlantChancePreviewUI::ShowGroups(Pool pool) {
  constexpr int32_t kPlants = 21001332, kBeasts = 21001333;
  const bool areBeasts = pool == Pool::Beasts;
  List<ChanceRow> rows;
  for (const auto& [quality, chances] : m_groups) {
    // For hatching the sum is rounded before it is shown: 0.123449 becomes 1234.49, then 1234,
    // then 0.1234, and the title says 12.34.
    float sum = 0;
    for (const Chance& chance : chances) sum += chance.Part;
    // The odds of hatching are known only to hundredths of a percent.
    if (pool == Pool::Hatching) sum = std::round(sum * 10000) / 10000;
    // The title's row is remembered by index, which stays valid while rows are added. It exists by
    // the time it is used, since a group is only created together with its first entry.
    const size_t first = rows.size();
    for (size_t i = 0; i < chances.size(); ++i) {
      // Starts a row at i = 0, 4, 8 and so on, so back() below always belongs to this quality.
      if (i % ChanceRow::kMost == 0) rows.push_back({.AreBeasts = areBeasts});
      rows.back().Shown.push_back(chances[i]);
    }
    rows[first].Title = G::R(areBeasts ? kBeasts : kPlants, UICommonCfg::GetQualityName(quality), sum * 100);
  }
  m_rows->ShowAll(std::move(rows), &DrawCardChanceGroupItem::InitItem);
}

// --- who asks for them

namespace {
// Called once for each kind of box, and both calls listen to the same event. The box number
// decides which of them hands over the prizes; the other, like a failed draw, gives nullptr. The
// unlocked boxes are read when the result arrives, not when this is set up.
void ShowDrawsWithout(std::string_view page, DrawPanelType boxes) {
  ShowPrizesWithout(page, IDrawCardUI_Event::OnDrawCardRes, [=](const auto& drawn) {
    const bool isFromThere =
        std::ranges::any_of(DrawCardData().GetUnlockBuyBoxCfgList(boxes),
                            [&](const auto& box) { return static_cast<uint32_t>(box->BoxID) == drawn->BoxID; });
    return drawn->Result->Ret == 0 && isFromThere ? drawn->BootyList : nullptr;
  });
}

struct DrawCardUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&DrawCardUIController::Show>(IDrawCardUI_Event::ShowDrawCardMainUI, this);
  }
  // The window opens asynchronously, so the page is copied into the callback and switched to only
  // once the window is there.
  void Show(DrawCardUIPageType page, int32_t) {
    UISys::Mgr().ShowFullWindowAsync<DrawCardMainUI>(
        [=](Handle<DrawCardMainUI> window) { window->SwitchPage(page); });
  }
};
}  // namespace

// Makes the windows known, then sets up what opens them and what shows prizes. The page names are
// plain strings here, so renaming a page means changing them as well.
void InGame_summons() {
  RegisterWindows<DrawCardMainUI, DrawPlantBlessingUI, DrawPlantChancePreviewUI, DrawPlantDisplayAllUI,
                  DrawPlantDisplayPlantUI>();
  AddController<DrawCardUIController>();
  ShowDrawsWithout("DrawPlantBoxPage", DrawPanelType::DRAW_PANEL_TYPE_COMMOD);
  ShowDrawsWithout("DrawUpBoxPage", DrawPanelType::DRAW_PANEL_TYPE_UP);
  // In an automatic run the run's own window lists what has hatched.
  ShowPrizesWithout("NatureCallPage", IDrawCardUI_Event::OnNatureCall, [](const auto& hatched) {
    return NatureCallData().IsInAutoHatching ? nullptr : hatched->BootyList;
  });
  AddSummonButton();
}
