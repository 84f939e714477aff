/*
 * Turns what a tip shows into a command and an id, and sends them with a count when a button is
 * tapped. CanGrant decides whether the buttons are seen, both on a new target and whenever the
 * widget becomes visible.
 */
#include "ui/item/gm_grant.h"

#include "base/number.h"
#include "config/rows/goods.h"
#include "core/package/developer.h"
#include "core/package/qex_platform.h"
#include "game/net/qex_util.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"

void GmGrant::Grants(const BootyBaseShowData& shown) {
  // The reserved type skips the currency table and, like types without a currency row, is granted
  // by item id.
  const auto currency = shown.type == BootyItemType::BOOTY_ITEM_TYPE_RESERVED
                            ? nullptr
                            : ItemTables().GetCurrencyTypeCfgByBootyItemType(ToInt(shown.type));
  currency ? Grants("addmoney", currency->CurrencyType) : Grants("additem", shown.ItemId);
}

void GmGrant::Grants(std::string_view command, int32_t id) {
  m_command = command;
  m_id = id;
  Show(CanGrant());
}
bool GmGrant::CanGrant() const { return Developer::IsOn && !QexPlatform::IsSDKVersion() && m_id != 0; }

void GmGrant::Grant(int32_t count, const std::string& comfort) const {
  if (m_id == 0) return;
  // "addplant" with id 101 and the second button gives "addplant 101 100".
  QexUtil::ExcuteGM(Format("{0} {1} {2}", m_command, m_id, count));
  ShowNote(comfort);
}
void GmGrant::OnClickGmAddOneBtn() { Grant(1, "出BUG了不要怕,给你1个压压惊"); }
void GmGrant::OnClickGmAddBtn() { Grant(100, "出BUG了不要急,给你100个找隔壁"); }
