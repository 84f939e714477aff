/*
 * Turns a result from the server into text and shows it.
 */
#include "game/player/tips.h"

#include "proto/result.h"

void ShowTip(const net::ProtoResult& result) { Upcall<IUiUpcalls>().ShowTipMsg(TextConfigMgr::GetText(result)); }
