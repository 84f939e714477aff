// The window of the forge: what the player wears, and the smith who works on it.
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "engine/effects/vq_spine.h"
#include "features/role/gear/forge_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/window_classes.h"

using ResDef::CurrencyType;

namespace {
constexpr int32_t kPlaces = 6;  // hat, clothes, gloves, belt, trousers, shoes: the slots in their order
constexpr int32_t kNothingWorn = 20360057, kEmptyPlace = 20360058;
constexpr uint32_t kHammerHit = 311, kLevelHit = 312, kQualityHit = 313;

EquipData& Gear() { return *CurPlayer()->EquipData; }
Ref<ItemInfo> WornIn(int32_t slot) { return Gear().GetEquippedEquipDataByPos(slot + 1); }

// The slot of that place. When nothing is worn there, the last slot with a piece, or -1.
int32_t SlotOf(int32_t place) {
  if (place >= 1 && place <= kPlaces && ItemInfo::IsEquip(WornIn(place - 1))) return place - 1;
  int32_t slot = kPlaces - 1;
  while (slot >= 0 && !ItemInfo::IsEquip(WornIn(slot))) --slot;
  return slot;
}
}  // namespace

void EquipDevelopMainUI::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  RefreshOn<&EquipDevelopMainUI::ShowRedPoints>(Actor::OnMainPlayerBagDataChange);
  RefreshOnMoney<&EquipDevelopMainUI::ShowRedPoints>();
  RefreshOn<&EquipDevelopMainUI::ShowGear>(Actor::OnMainPlayerEquipChange);
  AddUIEvent<&EquipDevelopMainUI::OnHammer>(ICommUI_Event::EquipShowEff);
}
void EquipDevelopMainUI::OnCreate() {
  SetFit(m_rectContainer, true);
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency);
  m_purse->SetShowType(CurrencyType::CURRENCY_GOLD, CurrencyType::CURRENCY_DIAMOND, CurrencyType::CURRENCY_ORE);
}
void EquipDevelopMainUI::ShowGear() {
  if (!CurPlayer() || !m_pages) return;
  ShowSlots();
  ShowPiece();
  ShowRedPoints();
}

// --- pages

void EquipDevelopMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (numbers.size() < 4) return Init(LevelUp, 1, LevelUp, Max);
  Init(numbers[0], numbers[1], numbers[2], numbers[3]);
}

void EquipDevelopMainUI::Init(int32_t page, int32_t place, int32_t firstPage, int32_t endPage) {
  if (!CurPlayer()) return;
  if (!m_pages) {
    const int32_t slot = SlotOf(place);
    if (slot < 0) {
      ShowTip(kNothingWorn);
      return Close();
    }
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabs, m_tfPages, this);
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&EquipDevelopMainUI::OnSwitchPage>(this));
    m_pages->SetShareParam(0, m_shown);
    AddPages(firstPage, endPage);
    AddSlots();
    Select(slot);
    ShowRedPoints();
  }
  if (!m_pages->ContainsChildPage(page)) return;
  ShowScene(page);
  m_pages->SwichPage(page);
}

void EquipDevelopMainUI::AddPages(int32_t first, int32_t end) {
  constexpr auto kForge = ResDef::FuncType::FUNC_TYPE_EQUIP;
  if (!FuncOpenMgr::Instance().CheckFuncOpen(kForge) ||
      !FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(kForge)))
    return;
  for (int32_t page = first; page < end; ++page) {
    switch (page) {
      case LevelUp: AddPage<EquipLvUpUI>(LevelUp, texts::kLevelUp, "role_yq_shengpin"); break;
      case UpQuality: AddPage<EquipUpQualityUI>(UpQuality, 20360056, "role_yq_qianghua"); break;
      case Gem: AddPage<EquipGemSettingUI>(Gem, 20360148, "role_yq_xiangqian"); break;
      case Awaken: AddPage<EquipAwakenUI>(Awaken, 20360149, "role_yq_juexing"); break;
      case Disassemble: AddPage<EquipDisassembleChild>(Disassemble, 20360147, "role_yq_fenjie"); break;
      default: break;
    }
  }
}
template <class T>
void EquipDevelopMainUI::AddPage(EquipDevelopmentType page, int32_t name, std::string_view icon) {
  m_pages->BindChildPage<T>(page, name);
  m_pages->CreateSingleTab<SwitchTabItem>(page, m_itemTab);
  m_pages->SetTabIcon(page, Format("{0}01", icon), Format("{0}02", icon));
}

// The page that breaks gear down needs the whole screen, without the smith.
void EquipDevelopMainUI::ShowScene(int32_t page) {
  const bool isList = page == Disassemble;
  m_goForge->SetActive(!isList);
  for (Handle<UIEffectGo> effect : {m_hit, m_levelHit, m_qualityHit}) {
    if (effect) effect->SetActive(false);
  }
  UISpriteHelper::SetSprite(m_imgBg, isList ? "role_bg_3" : "role_bg_2");
  constexpr float kBelowForge = -694, kBelowPurse = -118;
  m_rectCase->GetRect()->SizeDelta.y = isList ? kBelowPurse : kBelowForge;
  m_purse->BlockClickCB(CurrencyType::CURRENCY_GOLD, isList);
}
void EquipDevelopMainUI::OnSwitchPage(int32_t, int32_t page) {
  if (std::exchange(m_page, page) == page) return;
  ShowScene(page);
  ShowRedPoints();
}

// --- the piece

void EquipDevelopMainUI::Select(int32_t slot) {
  m_shown->m_curSelectPos = slot;
  for (size_t i = 0; i < m_slots.size(); ++i) m_slots[i]->SetSelect(static_cast<int32_t>(i) == slot);
  ShowPiece();
}
void EquipDevelopMainUI::OnClickSlot(Handle<SlotEquipItem> slot) {
  if (slot->IsEmptySlot()) return ShowTip(kEmptyPlace);
  if (slot->SlotIndex == m_shown->m_curSelectPos) return;
  Select(slot->SlotIndex);
  m_pages->RefreshCurrentChildPage();
  ShowRedPoints();
}

void EquipDevelopMainUI::AddSlots() {
  AdjustIconNum(m_slots, kPlaces, m_tfSlots, m_itemSlot);
  for (size_t i = 0; i < m_slots.size(); ++i) {
    m_slots[i]->SlotIndex = static_cast<int32_t>(i);
    m_slots[i]->BindRedPointFunc(SlotEquipItem::RedPointFunc::Of<&EquipDevelopMainUI::IsSlotRed>(this));
    m_slots[i]->SetClickAction(SlotEquipItem::Click::Of<&EquipDevelopMainUI::OnClickSlot>(this));
  }
  ShowSlots();
}
void EquipDevelopMainUI::ShowSlots() {
  for (Handle<SlotEquipItem> slot : m_slots) {
    slot->RefreshData(WornIn(slot->SlotIndex), static_cast<ResDef::EquipPosDefine>(slot->SlotIndex + 1));
  }
}
void EquipDevelopMainUI::ShowPiece() {
  m_shown->m_curShowItemInfo = WornIn(m_shown->m_curSelectPos);
  const ItemInfo& piece = *m_shown->m_curShowItemInfo;
  m_textName->SetText(piece.ItemName());
  m_imgPiece->SetActive(static_cast<bool>(piece.EquipCfg()));
  if (piece.EquipCfg()) UISpriteHelper::SetSprite(m_imgPiece, piece.ConfigData()->IconName());
}

// --- red points

void EquipDevelopMainUI::ShowRedPoints() {
  if (!CurPlayer() || !m_pages) return;
  for (Handle<SlotEquipItem> slot : m_slots) slot->RefreshRedPoint();
  const EquipData& gear = Gear();
  m_pages->SetTabRedNode(LevelUp, gear.CheckCanLv());
  m_pages->SetTabRedNode(UpQuality, gear.CheckCanUpQuality());
  m_pages->SetTabRedNode(Gem, gear.CheckEquipHaveGemCanSetting() || gear.CheckSettedGemCanUpLevel());
  m_pages->SetTabRedNode(Awaken, gear.CheckCanAwaken());
}
bool EquipDevelopMainUI::IsSlotRed(const SlotEquipItem& slot) {
  const EquipData& gear = Gear();
  const Ref<ItemInfo>& piece = slot.GetItemInfo();
  switch (m_page) {
    case LevelUp: return gear.CheckCanLevelUpByData(piece);
    case UpQuality: return gear.CheckCanUpQualityByData(piece);
    case Gem: return gear.EquipHaveGemCanSetting(piece) || gear.EquipHaveGemCanUpLevel(piece);
    case Awaken: return gear.CheckCanAwakenByData(piece);
    default: return false;
  }
}

// --- the smith

void EquipDevelopMainUI::OnHammer(const std::string& what) {
  if (what != "Qianghua" && what != "Shengjie") return;
  Hammer();
  if (what == "Qianghua") return Replay(m_levelHit, kLevelHit, m_tfPieceEffect);
  Replay(m_qualityHit, kQualityHit, m_tfPieceEffect);
}
// When the smith strikes twice, the second stroke begins at once, and he rests after the time of the first.
void EquipDevelopMainUI::Hammer() {
  constexpr float kStroke = 0.75f, kFalls = 0.25f;
  VqSpine::PlayAnimationUIGraphic(m_goHammer, "datie", false, false);
  if (!m_restTimer) m_restTimer = After<&EquipDevelopMainUI::Rest>("DogDatieAnim", kStroke);
  if (!m_sparkTimer) m_sparkTimer = After<&EquipDevelopMainUI::Spark>("DogDatieFireEff", kFalls);
}
void EquipDevelopMainUI::Rest() { VqSpine::PlayAnimationUIGraphic(m_goHammer, "idle", true, false); }
void EquipDevelopMainUI::Spark() { Replay(m_hit, kHammerHit, m_tfAnvil); }

// --- what the game knows of it

static bool CanRaiseGear() {
  const EquipData& gear = Gear();
  return gear.CheckCanLv() || gear.CheckCanUpQuality() || gear.CheckEquipHaveGemCanSetting() ||
         gear.CheckSettedGemCanUpLevel() || gear.CheckCanAwaken();
}

void InGame_gear() {
  using Actor = IActorLogicEvent_Event;
  RegisterWindows<EquipDevelopMainUI>();
  RegisterReroll();
  AddRedPoint(ResDef::FuncType::FUNC_TYPE_EQUIP, &CanRaiseGear, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerEquipChange, Actor::OnMainPlayerLevelChange, Actor::OnMainPlayerCurrencyChange,
              Actor::OnPlayerOtherCurrencyChange);
}
