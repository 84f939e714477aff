// Short texts that tell the player something and go away by themselves.
#pragma once

#include "core/service/upcalls.h"
#include "game/text/text_config_mgr.h"

namespace net {
struct ProtoResult;
}

inline void ShowTip(int32_t textId) { Upcall<IUiUpcalls>().ShowTipMsg(TextConfigMgr::GetText(textId)); }
// Why the server refused something.
void ShowTip(const net::ProtoResult& result);
