/*
 * Maps a result code to the spelling of its enumerator, which the macro takes from the case label
 * itself.
 */
#include "base/codec/pb_error.h"

namespace ProtoBase {
std::string PbError::getErrorString(int32_t code) {
  switch (code) {
#define NAME(name) \
  case name: return #name
    // PB_ERR_READ_BUFF_INSUFFIX is also 0. A case for it would duplicate this label and not
    // compile, so 0 always gives this name.
    NAME(PB_NO_ERROR);
    NAME(PB_ERR_WRITE_BUFF_INSUFFIX);
    NAME(PB_ERR_STR_LEN_TOO_BIG);
    NAME(PB_ERR_STR_LEN_TOO_SMALL);
    NAME(PB_ERR_REF_LEN_TOO_SMALL);
    NAME(PB_ERR_REF_LEN_TOO_BIG);
    NAME(PB_ERR_CUTVER_TOO_SMALL);
    NAME(PB_ERR_INVALID_IP_VALUE);
    NAME(PB_ERR_INVALID_TIME_VALUE);
    NAME(PB_ERR_INVALID_DATE_VALUE);
    NAME(PB_ERR_INVALID_DATETIME_VALUE);
    NAME(PB_ERR_NET_CUTVER_INVALID);
    NAME(PB_ERR_ARG_IS_NULL);
    NAME(PB_ERR_INVALID_FORMAT);
    NAME(PB_NO_IMP);
    NAME(PB_ERR_STRING_BUG);
#undef NAME
    default: return std::to_string(code);
  }
}
}  // namespace ProtoBase
