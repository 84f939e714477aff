// What sells for money, where a host's own coins pay: the button or card with the price, which Charge::PriceOf
// tells, takes a picture of theirs. Elsewhere it stays as it is:
//
//   ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComA2BtnName());
//
// A button that takes other things, too, gets its usual picture before.
#pragma once

#include <string_view>

#include "engine/scene/node.h"

void ShowHostCoins(Handle<Node> priced, std::string_view picture);
