// The window that composes all stones at once of which there are enough.
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "features/role/gems/stone_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/save/save_records.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"

namespace {
constexpr int32_t kNothingToCompose = 20230018;

ComposeChoice::Offer KindsAndLevels() {
  ComposeChoice::Offer offer;
  for (Ptr<const ResDef::StoneConfig> row : ItemTables().GetStoneConfigDict()) {
    auto isKnown = [&](const ComposeChoice::Kind& kind) { return kind.Id == row->Type; };
    if (std::none_of(offer.Kinds.begin(), offer.Kinds.end(), isKnown)) {
      offer.Kinds.push_back({row->Type, ItemTables().GetStoneNormalName(row->Type)});
    }
    if (!offer.Levels.Contains(row->Level)) offer.Levels.push_back(row->Level);
  }
  return offer;
}
}  // namespace

void GemOneClickComUI::BindMemberProperty() {
  auto& kept = Saved<GemSelectSaveData>();
  m_choice = CreateWidget<ComposeChoice>(m_itemChoice);
  m_choice->Init({kept, kept.m_typePlayerSelect, kept.m_levelPlayerSelect}, KindsAndLevels());
  m_choice->OnChoose = Delegate<void()>::Fn(this, [] { GameEvent::Get<IEquipUI>().GemComposeSaveData(); });
  m_choice->OnCompose = Delegate<void()>::Of<&GemOneClickComUI::Compose>(this);
}
void GemOneClickComUI::RegisterEvent() {
  AddUIEvent<&GemOneClickComUI::RefreshUI>(IEquipUI_Event::GemCompose);
  AddUIEvent<&GemOneClickComUI::SaveSelectData>(IEquipUI_Event::GemComposeSaveData);
  RefreshOn<&GemOneClickComUI::RefreshUI>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void GemOneClickComUI::OnCreate() { RefreshUI(); }

void GemOneClickComUI::SaveSelectData() {
  m_choice->Save();
  RefreshUI();
}

// Finds the stones to compose, by quality: first those that the player will miss least.
List<GemOneClickComUI::Step> GemOneClickComUI::FindSteps() const {
  List<Step> steps;
  for (const Ref<ItemInfo>& item : CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_GOODS)) {
    auto stone = item->GetStoneConfig();
    auto way = ItemTables().GetItemComposCfg(item->ItemID());
    if (!stone || !way || way->SrcItemCount == 0 || !m_choice->Takes(stone->Type, stone->Level)) continue;
    uint32_t made = item->ItemNum() / way->SrcItemCount;
    if (made > 0) steps.push_back({item, made * way->SrcItemCount, made, way->DstItemID});
  }
  std::stable_sort(steps.begin(), steps.end(),
                   [](const Step& a, const Step& b) { return a.Stones->Quality() < b.Stones->Quality(); });
  return steps;
}

void GemOneClickComUI::RefreshUI() {
  if (!CurPlayer()) return;
  m_steps = FindSteps();
  List<ComposeItem> used, made;
  for (const Step& step : m_steps) {
    used.push_back({step.Stones->ItemID(), step.Used});
    made.push_back({step.MadeId, step.Made});
  }
  auto rank = [](const ComposeItem& item) {
    auto stone = ItemTables().GetStoneConfig(item.ItemId);
    return std::pair(stone ? stone->Quality : 0, item.ItemId);
  };
  std::sort(made.begin(), made.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
  m_choice->ShowItems(std::move(used), std::move(made));
}

// The steps are looked for again, as the bag may have changed since they were shown.
void GemOneClickComUI::Compose() {
  if (m_steps.empty()) return;
  List<int32_t> ids;  // each once: the server composes all stacks of a stone, and a request holds few
  for (const Step& step : FindSteps()) {
    const auto id = static_cast<int32_t>(step.Stones->ItemID());
    if (!ids.Contains(id)) ids.push_back(id);
  }
  if (ids.empty()) return ShowTip(kNothingToCompose);
  EquipNetMgr::Instance().ItemAutoComposeReq(ids);
}
