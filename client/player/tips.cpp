/*
 * Turns a server's result into a tip: the code picks the text, the parameters fill it.
 */
#include "client/player/tips.h"

#include "proto/result.h"

void ShowTip(const net::ProtoResult& result) {
  std::vector<FormatArg> values;
  for (int32_t i = 0; i < result.ParamCnt; ++i) values.emplace_back(result.Params[i]);
  Upcall<IUiUpcalls>().ShowTipMsg(FormatList(TextConfigMgr::GetText(result.Ret), values));
}
