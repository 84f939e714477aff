// Makes and reads packets. Features have it easier with "game/net/request.h".
//
// A received packet is a shared object that the next one fills again. Messages and parts of them that somebody has
// kept stay as they are.
#pragma once

#include "base/codec/pb_buf.h"
#include "net/packet/cs_pkg.h"

namespace net {
struct CSBootyAwardItem;
struct CSBootyAwardList;
}  // namespace net

class ProtoUtil {
 public:
  static Ref<net::CSPkg> BuildCSMsg(uint16_t cmdID);
  static uint32_t GetNextSequeue() { return ++m_MsgSequeue; }

  // None when the bytes are no whole packet.
  static Ref<net::CSPkg> UnpackCSMsg(ProtoBase::PbReadBuf& srcBuff);
  static Ref<net::CSMiniPkg> UnpackCSMiniMsg(ProtoBase::PbReadBuf& srcBuff);

  // A deep copy of any message into `dest`, which is made when there is none. Answers `dest`, or none, with a line
  // in the log, when the message breaks its own limits.
  template <class T>
  static Ref<T> Copy(const Ref<T>& src, Ref<T>& dest) {
    if (!dest) dest = MakeRef<T>();
    ProtoBase::PbWriteBuf& buffer = CopyBuffer();
    if (Check(src->pack(buffer))) return nullptr;
    ProtoBase::PbReadBuf written(buffer);
    return Check(dest->unpack(written)) ? nullptr : dest;
  }
  template <class T>
  static Ref<T> New() {
    Ref<T> made = MakeRef<T>();
    made->create();
    return made;
  }
  // Reports a code of the codec. False for success.
  static bool Check(int32_t errorType);

  // The places of the list, used or not.
  static int32_t AwardItemLength(const Ref<net::CSBootyAwardList>& awardList);
  // None behind the last place.
  static Ref<net::CSBootyAwardItem> GetAwardItemByIdx(const Ref<net::CSBootyAwardList>& awardList, int32_t idx);

 private:
  static ProtoBase::PbWriteBuf& CopyBuffer();

  static inline uint32_t m_MsgSequeue = 0;
};
