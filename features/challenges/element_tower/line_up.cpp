// The plants and pets that climb a tower, all of its element. The battle begins here.
#include "base/format.h"
#include "base/number.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/challenges/element_tower_net_mgr.h"
#include "config/rows/chapter.h"
#include "config/rows/element.h"
#include "features/challenges/element_tower/towers.h"
#include "features/plants/line_up/line_up_pages.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

namespace {
using FloorRow = Ptr<const ResDef::ElementTowerChapterConfig>;

// Runs begin further down, but what has to be beaten is the floor above those that are won.
int32_t NextFloor(const ElementTower& tower) {
  return tower.FirstChapter() + ElementTowerDataMgr::Instance().GetUnlockTowerCnt(tower.ChallengeID);
}

// Whether the line-up is so strong that the next floor and the one above it are no challenge.
bool IsFarStronger(uint32_t fightVal, const ElementTower& tower) {
  ElementTowerConfigMgr& floors = ElementTowerConfigMgr::Instance();
  const auto& all = LevelTables().GetChapterCfgListByChallengeID(tower.ChallengeID);
  const int32_t chapterId = NextFloor(tower);
  if (std::ranges::none_of(all, [&](const auto& floor) { return floor->ChapterID == chapterId + 1; }))
    return false;
  const FloorRow floor = floors.GetElementTowerChapterConfig(chapterId);
  const FloorRow next = floors.GetElementTowerChapterConfig(chapterId + 1);
  if (!floor || !next) return false;
  const float ratio = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::ElementTowerFightValRatio);
  const float needed = ratio * static_cast<float>(std::max(floor->FightVal, next->FightVal));
  return needed <= static_cast<float>(fightVal);
}
}  // namespace

struct ElementTowerPlantPage : EmbattlePlantPage {};

struct ElementTowerEmbattleUI : Bound<ElementTowerEmbattleUI, ElementTowerEmbattleUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
    m_plants = CreateWidgetByType<ElementTowerPlantPage>(m_tfPlants);
    m_plants->OnChange = Delegate<void()>::Of<&ElementTowerEmbattleUI::ShowPower>(this);
    m_pets = CreateWidgetByType<EmbattlePetPage>(m_tfPets);
    AddTab(false, 21150063);
    AddTab(true, 21150064);
  }
  // `numbers`: the floor's chapter.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    const auto chapter = numbers.empty() ? nullptr : LevelTables().GetChapterCfg(numbers[0]);
    m_tower = chapter ? ElementTower::Find(chapter->ChallengeID) : nullptr;
    m_floor = m_tower ? ElementTowerConfigMgr::Instance().GetElementTowerChapterConfig(numbers[0]) : nullptr;
    if (!m_floor) return;
    m_plants->Rules = {.Element = ToInt(m_tower->Element), .Places = m_floor->HeroLimit, .SavesAtOnce = true};
    m_pets->Rules = m_plants->Rules;
    m_plants->RefreshUI(Plan());
    m_pets->RefreshUI(Plan());
    ShowHalf(false);
    ShowFloor();
  }

  void OnClickBattleBtn() {
    constexpr int32_t kTooFew = 21001077;
    if (!m_floor) return;
    if (!m_plants->Save(false)) return ShowTip(kTooFew);
    m_pets->SaveChanges();
    if (IsFarStronger(m_plants->GetFightVal(), *m_tower)) return OfferToSkip();
    Start();
  }

 private:
  struct Tab {
    bool IsForPets;
    Handle<SwitchTabItem> Item;
  };
  uint32_t Plan() const { return static_cast<uint32_t>(m_tower->Plan); }

  void AddTab(bool isForPets, int32_t name) {
    const Handle<SwitchTabItem> tab = CreateWidgetByPrefab<SwitchTabItem>(Handle<Node>(m_itemTab), m_tfTabs);
    tab->UpdateTabName(G::R(name), false);
    tab->BindClickEvent(
        SwitchTabItem::Click::Fn(this, [this, isForPets](Handle<SwitchTabItem>) { ShowHalf(isForPets); }));
    m_tabs.push_back({isForPets, tab});
  }
  void ShowHalf(bool isForPets) {
    for (const Tab& tab : m_tabs) tab.Item->SetState(tab.IsForPets == isForPets);
    m_tfPlants->SetActive(!isForPets);
    m_tfPets->SetActive(isForPets);
  }
  void ShowFloor() {
    constexpr int32_t kFloor = 20742002, kNeeds = 20742003;
    UISpriteHelper::SetSprite(m_imgBg, Format("yst_bzbj_{0}", m_tower->Look));
    m_textFloor->SetText(G::R(kFloor, FloorOf(*m_tower, m_floor->ChapterID)));
    const FloorRow next = ElementTowerConfigMgr::Instance().GetElementTowerChapterConfig(NextFloor(*m_tower));
    const FloorRow aim = next ? next : m_floor;
    m_textNeed->SetText(G::R(kNeeds, FloorOf(*m_tower, aim->ChapterID),
                             TextConfigMgr::Numdispose(static_cast<uint64_t>(aim->FightVal))));
    m_boss.Show(*this, m_tfModel, *m_floor, {m_floor->BattleModelScale, m_floor->BattleModelPosY});
  }
  void ShowPower() {
    constexpr int32_t kTeam = 20200010;
    m_textFight->SetText(Format("{0}：{1}", G::R(kTeam), TextConfigMgr::Numdispose(m_plants->GetFightVal())));
  }

  void Start() { BattleNetMgr::Instance().StartChapterReq({.id = m_floor->ChapterID}); }
  void Skip() {
    ElementTowerNetMgr::Instance().OneKeyPassChapterReq(
        m_tower->ChallengeID, Delegate<void()>::Of<&ElementTowerEmbattleUI::OnClickCloseBtn>(this));
  }
  void OfferToSkip() {
    constexpr int32_t kQuestion = 21007039, kFight = 21007040;
    auto question = MakeQuestion(G::R(kQuestion, FloorOf(*m_tower, NextFloor(*m_tower))), G::R(texts::kNotice));
    question->BtnName[0] = G::R(kFight);
    question->BtnAction = {Delegate<void()>::Of<&ElementTowerEmbattleUI::Start>(this),
                           Delegate<void()>::Of<&ElementTowerEmbattleUI::Skip>(this)};
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  }

  Ptr<const ElementTower> m_tower;
  FloorRow m_floor;
  Handle<ElementTowerPlantPage> m_plants;
  Handle<EmbattlePetPage> m_pets;
  std::vector<Tab> m_tabs;
  TowerBoss m_boss;
};

void AddLineUpWindow() { RegisterWindows<ElementTowerEmbattleUI>(); }
