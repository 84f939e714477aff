/*
 * Shows what worn gear gives as a whole: a set's present step beside the next one, for quality and
 * for stars, and the sums of the gems. The windows work out two SuitStep values and hand them to
 * SuitSteps, which fills a block for each and decides which texts are seen. RowOf turns a single
 * attribute into a row for these blocks and for the player's own attributes. The pages read the
 * player's data once, in OnCreate, so they don't follow changes of gear while open.
 */
#include "features/role/attributes/suit_pages.h"

#include "base/format.h"
#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"

namespace {
constexpr int32_t kAllPlaces = 6;
// Needs a current player, which is why the callers check CurPlayer() first.
EquipData& Gear() { return *CurPlayer()->EquipData; }
}  // namespace

AttrRowData RowOf(const AttrImpact& attr, bool hasPlus) {
  const auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType);
  // An unknown attribute, one below 1 and a value of 0 all give an empty row, so no sign or name
  // stands there without a value.
  if (!row || attr.DataType < 1 || attr.Value == 0) return {};
  const auto addType = static_cast<ActorAttrAddType>(attr.AddType);
  // Whole only if the amount is absolute and the attribute isn't shown as a percentage; otherwise
  // one decimal is kept, as in +12.5%.
  const bool isWhole = row->IsShowPercent != 1 && addType == ActorAttrAddType::ABSOLUTE_VAL;
  const std::string value =
      AttrHelper::GetAttrValString(static_cast<ActorAttrDataType>(attr.DataType), attr.Value, addType,
                                   isWhole ? AttrHelper::kWhole : AttrHelper::kOneDecimal);
  return {.Icon = row->Icon,
          .Name = row->AttrShowName,
          .Value = (hasPlus ? "+" : "") + value,
          .Title = row->AttrShowName,
          .Description = row->AttrDesc};
}

// --- the steps of a set

void SuitStepBlock::ShowStep(const SuitStep& step) {
  // A step without a title is no step: SuitStep{} hides the whole block.
  Show(!step.Title.empty());
  m_imgIcon->SetActive(!step.Icon.empty());
  UISpriteHelper::SetSprite(m_imgIcon, step.Icon);
  m_textNumber->SetText(step.Number);
  m_textTitle->SetText(step.Title);
  ShowAll(m_rows, step.Gives, m_tfRows, m_itemRow, [&](auto& item, auto& give) {
    AttrRowData row = RowOf(give, true);
    row.Description.clear();  // here the row is no button
    item.Show(row);
  });
}

void SuitSteps::BindMemberProperty() {
  m_cur = CreateWidget<SuitStepBlock>(m_itemCur);
  m_next = CreateWidget<SuitStepBlock>(m_itemNext);
}
void SuitSteps::SetTexts(int32_t condition, int32_t highest, int32_t tip) {
  m_textCondition->SetText(G::R(condition));
  m_textMax->SetText(G::R(highest));
  m_textTip->SetText(G::R(tip));
}
void SuitSteps::ShowSteps(const SuitStep& now, const SuitStep& next) {
  m_cur->ShowStep(now);
  m_next->ShowStep(next);
  // Decided by the attributes, not the title. An incomplete quality set still shows its grade and
  // colour, together with the text about what is missing.
  m_textCondition->SetActive(now.Gives.empty());
  // The arrow and the text about the end exclude each other, as both ask whether a next step gives
  // anything.
  m_imgArrow->SetActive(!next.Gives.empty());
  m_textMax->SetActive(next.Gives.empty());
}

// --- quality

namespace {
SuitStep QualityStep(int32_t grade, int32_t quality, Ptr<const ResDef::EquipQualitySuitConfig> suit) {
  constexpr int32_t kTitle = 20360066, kColors = 20000040, kMostColors = 7;
  // A quality outside 1 to 7 has no colour text and leaves that part of the title empty, as for a
  // player without gear.
  const std::string color = quality >= 1 && quality <= kMostColors ? G::R(kColors + quality) : "";
  SuitStep step{.Title = G::R(kTitle, grade, color)};
  if (suit) step.Icon = suit->Icon;
  // Gives is only a view of the row's list, so the row must live until the step has been shown.
  if (suit) step.Gives = suit->ImpactData;
  return step;
}
}  // namespace

void EquipQualitySuitUI::OnCreate() {
  Handle<SuitSteps> steps = CreateWidget<SuitSteps>(m_itemSteps);
  steps->SetTexts(21002013, 20360072, 21002012);
  if (!CurPlayer()) return;
  const int32_t grade = Gear().GetEquippedMinPinJie(), quality = Gear().GetEquippedMinQuality();
  const bool isWhole = Gear().GetEquippedCount() >= kAllPlaces;
  // With fewer than six pieces no suit is passed, so the step has a title but gives nothing.
  const SuitStep now = QualityStep(grade, quality, isWhole ? CurPlayer()->GetMyEquipQualitySuitConfig() : nullptr);

  // After the last quality of a grade comes the second one of the next grade.
  int32_t nextGrade = std::max(grade, 1), nextQuality = std::max(quality + 1, 2);
  auto next = ItemTables().GetEquipQualitySuitCfg(nextGrade, nextQuality);
  // Say grade 1 ends with quality 3: wearing that, 1/4 isn't found and 2/2 is tried. Both
  // variables change here because the title below is made from them. If that is missing too,
  // nothing higher is shown.
  if (!next) next = ItemTables().GetEquipQualitySuitCfg(++nextGrade, nextQuality = 2);
  steps->ShowSteps(now, next ? QualityStep(nextGrade, nextQuality, next) : SuitStep{});
}

// --- gems

void GemAddAttrDetailPage::OnCreate() {
  constexpr int32_t kPage = 1;
  List<std::string> attrs, buffs;
  // Without a player both lists stay empty, and the page shows its two notes instead.
  if (CurPlayer()) Gear().GetAllEquipGemAttr(kPage, attrs, buffs);
  ShowTexts(*this, m_attrs, m_tfAttrStr, m_itemAttrText, {attrs.begin(), attrs.end()});
  ShowTexts(*this, m_buffs, m_tfBuffStr, m_itemBuffText, {buffs.begin(), buffs.end()});
  m_goNoAtt->SetActive(attrs.empty());
  m_goNoBuff->SetActive(buffs.empty());
}

// --- both as tabs, or one of them alone

void AddAttrDetailMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  // The number is one of AttrDetailShowType: 1 for quality alone, 2 for gems alone, 3 or no number
  // for both.
  Init(numbers.empty() ? AttrDetailShowType::ShowAll : static_cast<AttrDetailShowType>(numbers[0]));
}
void AddAttrDetailMainUI::Init(AttrDetailShowType type) {
  constexpr int32_t kSuit = 20360050, kGems = 20360051;
  // m_pages also marks that the choice has been made: asking again changes nothing, since the
  // pages are bound and the layout stretched only once. While the function is closed it stays
  // empty, so a later call can still succeed.
  if (!CurPlayer() || m_pages || !FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_ROLE)) return;
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabRoot, m_tfChildRoot, this);
  // Each page is left out only when the other one is asked for alone.
  if (type != StoneAdd) m_pages->BindChildPage<EquipQualitySuitUI>(EquipQaSuit, kSuit);
  if (type != EquipQaSuit) m_pages->BindChildPage<GemAddAttrDetailPage>(StoneAdd, kGems);
  const int32_t first = type == StoneAdd ? StoneAdd : EquipQaSuit;
  // With both pages the tabs are made, and the layout below stays as it was drawn.
  if (type == AttrDetailShowType::ShowAll) return m_pages->CreatTab<SwitchTabItem>(first, m_itemTab, true, false);
  m_pages->SwichPage(first);
  // Above a single page there is no tab.
  constexpr float kTabs = 62;
  for (Handle<Node> part : {m_goSheet, m_tfChildRoot}) {
    // The room of the missing tabs goes to the sheet and the page. Each grows by 62 and is shifted
    // by half of that, 31, so with a pivot at mid-height one edge stays in place and the other
    // moves by 62.
    part->GetRect()->SizeDelta.y += kTabs;
    part->GetRect()->Anchored.y += kTabs / 2;
  }
}

// --- stars

namespace {
SuitStep StarStep(Ptr<const ResDef::EquipStarLvSuitConfig> suit) {
  constexpr int32_t kSuit = 20720016;
  // No suit gives an empty step, whose block is then hidden; unlike quality, an incomplete set of
  // stars shows no title.
  if (!suit) return {};
  // The values follow the order of SuitStep's fields: icon, title, attributes, number.
  return {suit->Icon, suit->SuitNameTextId + G::R(kSuit), suit->ImpactData, Format("{0}", suit->WakeUpStep)};
}
}  // namespace

void EquipJuexingSuitUI::OnCreate() {
  Handle<SuitSteps> steps = CreateWidget<SuitSteps>(m_itemSteps);
  steps->SetTexts(20720015, 20720017, 20720014);
  if (!CurPlayer()) return;
  // The piece with the fewest stars decides for the whole set, both for the present step and for
  // the next.
  const Ref<ItemInfo> lowest = Gear().GetMinStarLvInfo();
  const bool isWhole = Gear().GetEquippedCount() >= kAllPlaces;
  const auto next = lowest->GetEquipNextStarLvSuitConfig();
  // A next row on the level already reached is no progress. It is dropped, so the window says that
  // nothing higher follows instead of showing the same step twice.
  const bool isHigher = next && static_cast<uint32_t>(next->Level) != lowest->EquipWakeUpStarLv();
  steps->ShowSteps(StarStep(isWhole ? lowest->GetEquipStarLvSuitConfig() : nullptr),
                   StarStep(isHigher ? next : nullptr));
}
