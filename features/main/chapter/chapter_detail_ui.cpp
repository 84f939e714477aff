#include <algorithm>

#include "config/rows/attribute.h"
#include "config/rows/handbook.h"
#include "engine/ui/camera.h"
#include "features/main/chapter/chapter_detail_ui.h"
#include "features/main/chapter/chapter_windows.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/monster_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/chapter_box.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/item/reward_list.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
Ptr<const ResDef::MonsterTuJianConfig> DescriptionOf(int32_t model) {
  return TuJianTables().GetMonsterTuJianConfigByModelID(model);
}
}  // namespace

struct ChapterDiffTypeTab : Bound<ChapterDiffTypeTab, ChapterDiffTypeTabView, SwitchTabItem> {};

struct ChapterMonsterItem : Bound<ChapterMonsterItem, ChapterMonsterItemView, UIEventItem<ChapterMonsterItem>> {
  void Init(int32_t monster) {
    constexpr int32_t kBoss = 3;
    auto row = MonsterConfigMgr::Instance().GetMonsterCfg(static_cast<uint32_t>(monster));
    if (!row) return;
    Model = static_cast<int32_t>(row->ModelID);
    auto attribute =
        row->AttrID ? AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(static_cast<int32_t>(row->AttrID))
                    : nullptr;
    m_imgAttr->SetActive(static_cast<bool>(attribute));
    if (attribute) m_imgAttr->SetSprite(attribute->Icon);
    m_imgBg->SetSprite(Format("pz_F{0}", row->Type));
    m_goBoss->SetActive(row->Type == kBoss);
    if (auto known = DescriptionOf(Model)) {
      m_textName->SetText(known->NameID);
      m_imgMonster->SetSprite(known->Icon);
    }
  }
  int32_t Model = 0;
};

// Tells about a monster, below the finger.
struct ChapterMonsterTipWidget : Bound<ChapterMonsterTipWidget, ChapterMonsterTipWidgetView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(int32_t model, Vec2 onScreen) {
    constexpr float kMostAside = 175, kBelow = 110;  // the whole tip stays on the screen
    Show(true);
    Vec2 at = ScreenToLocal(*m_go, onScreen);
    m_tfPanel->GetRect()->Anchored = {std::clamp(at.x, -kMostAside, kMostAside), at.y - kBelow};
    if (auto known = DescriptionOf(model)) {
      m_textName->SetText(known->NameID);
      m_textDec->SetText(known->DescID);
    }
  }
  void OnClickClosePanelBtn() { Show(false); }
};

struct ChapterPlanGroup : Bound<ChapterPlanGroup, ChapterPlanGroupView, UIWindowWidget> {
  void Init(int32_t index, const net::CSBattlePlantData& plan) {
    m_textTitle->SetText(G::R(21103001, index));
    ShowAll(m_plants, Entries(plan.PlantList, plan.PlantCnt), m_tfPlantNode, m_itemPlant,
            [&](auto& head, auto& plant) {
              head.RefreshPlantData(*plant, CommHeadItem::ClickId::Of<&ChapterPlanGroup::OnClickPlant>(this));
            });
  }
  void SetLineShow(bool isShown) { m_goLine->SetActive(isShown); }

 private:
  // A tap on a plant of the player's own opens its window.
  void OnClickPlant(uint32_t plant) {
    auto id = static_cast<int32_t>(plant);
    if (CurPlayer() && CurPlayer()->PlantDataMgr->IsUnLock(id)) {
      OpenFullWindow("PlantFosterMainUI", {id});
    }
  }
  std::vector<Handle<CommHeadItem>> m_plants;
};

struct ChapterDetailUI : Bound<ChapterDetailUI, ChapterDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    UIButton::PlaySound(kOpenSound);
    m_tip = CreateWidget<ChapterMonsterTipWidget>(m_itemMonsterInfo, false);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (numbers.size() > 1) Init(numbers[0], numbers[1]);
  }

  void Init(int32_t chapterId, int32_t type) {
    m_chapter = chapterId;
    MakeTabs(type);
    Fill();
  }

 private:
  void MakeTabs(int32_t shown) {
    constexpr int32_t kTypes[] = {1, 2};  // alone, in a team
    if (std::ranges::count(kTypes, shown) == 0) return HideTabs();
    ShowAll(m_tabs, kTypes, m_tfBtnLayout, m_itemSwitchTable, [&](ChapterDiffTypeTab& tab, auto& type) {
      tab.UpdateTabName(UICommonCfg::GetChapterTypeDesStr(type), false);
      tab.SetState(type == shown);
      tab.BindClickEvent<&ChapterDetailUI::OnClickTab>(this);
    });
  }
  // Chapters of other modes have none: the sheet reaches up to the title.
  void HideTabs() {
    constexpr float kTitle = 56;
    m_tfBtnLayout->SetActive(false);
    m_rectBody->GetRect()->SizeDelta.y = -kTitle;
  }
  void OnClickTab(Handle<SwitchTabItem> tab) {
    for (Handle<ChapterDiffTypeTab> each : m_tabs) each->SetState(each == tab);
    Fill();
  }

  void Fill() {
    LevelCfgMgr& tables = LevelTables();
    Ptr<const ResDef::ChapterConfig> row = tables.GetChapterCfg(m_chapter);
    if (!row) return;
    m_textTitle->SetText(row->Name);
    m_textLevelDes->SetText(row->ChapterDes);
    m_goAttributes->SetActive(
        ShowChapterAttributes(*this, m_attributes, m_chapter, m_tfAttributeNode, m_itemAttribute));
    Ptr<const ResDef::ChapterPreviewConfig> preview = tables.GetChapterPreviewConfig(m_chapter);
    ShowMonsters(preview);
    ShowRewards(*this, m_booty, preview ? preview->PreviewBootyID : 0, m_tfBootyNode, m_itemReward);
    m_goBooty->SetActive(!m_booty.empty());
    ShowFirstPlans();
  }

  void ShowMonsters(Ptr<const ResDef::ChapterPreviewConfig> preview) {
    List<int32_t> monsters;
    if (preview)
      std::ranges::copy_if(preview->MonsterID, std::back_inserter(monsters), [](int32_t id) { return id > 0; });
    m_goMonsters->SetActive(!monsters.empty());
    ShowAll(m_monsters, monsters, m_tfMonsterNode, m_itemMoster, [&](ChapterMonsterItem& item, auto& monster) {
      item.Init(monster);
      item.BindClickEvent<&ChapterDetailUI::OnClickMonster>(this);
    });
  }
  void OnClickMonster(Handle<ChapterMonsterItem> monster) {
    if (monster->Model != 0) m_tip->Show(monster->Model, LocalToScreen(*monster->m_go, {}));
  }

  // Shows the line-ups with which others were the first to pass the chapter.
  void ShowFirstPlans() {
    auto plans = CurPlayer() ? CurPlayer()->PlantDataMgr->GetFirstPassChapterPlanData(m_chapter) : nullptr;
    auto count = plans ? static_cast<int32_t>(plans->PlanCnt) : 0;
    m_goFirstPassNode->SetActive(count > 0);
    AdjustIconNum(m_plans, count, m_tfPlanNode, m_itemPlanGroup);
    for (int32_t i = 0; i < count; ++i) {
      m_plans[i]->Init(i + 1, *plans->PlanList[i]);
      m_plans[i]->SetLineShow(i + 1 < count);
    }
  }

  int32_t m_chapter = 0;
  std::vector<Handle<ChapterDiffTypeTab>> m_tabs;
  std::vector<Handle<ChapterAttributeItem>> m_attributes;
  std::vector<Handle<ChapterMonsterItem>> m_monsters;
  std::vector<Handle<RewardItem>> m_booty;
  std::vector<Handle<ChapterPlanGroup>> m_plans;
  Handle<ChapterMonsterTipWidget> m_tip;
};

void ShowChapterDetail(int32_t chapterId, int32_t type) {
  UISys::Mgr().ShowWindowAsync<ChapterDetailUI>([=](auto window) { window->Init(chapterId, type); });
}

void RegisterChapterDetail() { RegisterWindows<ChapterDetailUI>(); }
