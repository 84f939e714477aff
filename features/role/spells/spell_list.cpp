// The window of all spells, with a page for battles and one for learning.
#include <algorithm>

#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/role/spells/spell_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IAoShuUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/show_grid.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

namespace {
constexpr size_t kInRow = 4;
}  // namespace

// --- pages

void SpellPage::RegisterEvent() {
  RefreshOn<&SpellPage::RefreshUI>(IAoShuUI_Event::OnAoShuDataUpdate,
                                   IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void AoShuEmbattlePage::RefreshUI() {
  const auto& slots = AoShuTables().GetAllAoShuSlotCfgs();
  ShowAll(m_slots, slots, m_tfSelectNode, m_itemAoShu, [&](auto& item, auto& slot) { item.Init(slot); });

  Rows spells = AoShuTables().GetUnLockAoShuBaseConfigByIds(AoShuData().GetAllUnLockAoShuEntryIDs());
  std::stable_sort(spells.begin(), spells.end(),
                   [](auto a, auto b) { return AoShuData().SortEmbattlePageAoShu(a, b); });
  m_goEmpty->SetActive(spells.empty());
  ShowGrid(*m_list, std::move(spells), kInRow, [this](AoShuItemWidget& item, AoShuItemWidget::Row spell) {
    item.Init(spell, false, false, true);
    item.BindClickEvent<&AoShuEmbattlePage::InstallAoShu>(this);
  });
}
// Puts the spell into the first free slot, or takes it out of the slot in which it is.
void AoShuEmbattlePage::InstallAoShu(Handle<AoShuItemWidget> item) {
  constexpr int32_t kNoSlot = 20741009;
  const uint32_t spell = item->AoShuId();
  if (const uint32_t slot = AoShuData().GetEmbattleAoShuSlotId(spell))
    return AoShuNetMgr::Instance().UnInstallAoShuReq(static_cast<uint8_t>(slot));
  const uint32_t slot = AoShuData().GetCanEmbattleSlotId();
  if (slot == 0) return ShowTip(kNoSlot);
  AoShuNetMgr::Instance().InstallAoShuReq(spell, static_cast<uint8_t>(slot));
}

void AoShuTuJianPage::RefreshUI() {
  Rows spells = AoShuData().GetCanShowAoShuCfgs();
  std::stable_sort(spells.begin(), spells.end(), [](auto a, auto b) { return AoShuData().SortTuJianAoShu(a, b); });
  ShowGrid(*m_list, std::move(spells), kInRow,
           [](AoShuItemWidget& item, AoShuItemWidget::Row spell) { item.Init(spell, true, false, true); });
}

// --- the window

void AoShuMainUI::RegisterEvent() {
  RefreshOn<&AoShuMainUI::RefreshRed>(IAoShuUI_Event::OnAoShuDataUpdate,
                                      IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void AoShuMainUI::OnCreate() {
  RefreshSoon<&AoShuMainUI::RefreshRed>();
  SetFit(m_rectContent, true);
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  m_pages = MakeRef<SwitchPageMgr>(m_rectTabContent, m_tfPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&AoShuMainUI::OnSwitchPage>(this));
  if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_AO_SHU)) return;
  AddPage<AoShuEmbattlePage>(Embattle);
  AddPage<AoShuTuJianPage>(TuJian);
}
template <class Page>
void AoShuMainUI::AddPage(AoShuMainUIPageType type) {
  const auto style = AoShuTables().GetAoShuSwitchTabStyleConfig(type);
  if (!style) return;
  m_pages->BindChildPage<Page>(type, style->TabName);
  m_pages->CreateSingleTab<SwitchTabItem>(type, m_itemTab);
  m_pages->SetTabIcon(type, style->SelectIcon, style->DefaultIcon);
}
void AoShuMainUI::OnSwitchPage(int32_t, int32_t page) {
  if (const auto style = AoShuTables().GetAoShuSwitchTabStyleConfig(page)) {
    UISpriteHelper::SetSprite(m_imgSky, style->BgName);
  }
}
void AoShuMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  // ways that name no page say 0
  const int32_t page = numbers.empty() || numbers[0] == None ? Embattle : numbers[0];
  if (m_pages->ContainsChildPage(page)) m_pages->SwichPage(page);
}
void AoShuMainUI::RefreshRed() {
  m_pages->SetTabRedNode(Embattle, AoShuData().CheckNeedShowRedPoint());
  m_pages->SetTabRedNode(TuJian, AoShuData().CheckHasCanUpLevelAoShu() || AoShuData().CheckHasCanUnLockAoShu());
}

void InGame_spells() { RegisterWindows<AoShuMainUI, AoShuDetailsUI>(); }
