// Each pair runs in one go on the same content: "ours" is the record codec, "theirs" Protocol Buffers with its
// arena.
#include <benchmark/benchmark.h>

#include "base/codec/pb_buf.h"
#include "proto/attribute.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/league.h"
#include "proto/mail.h"
#include "proto/role.h"
#include "wire.pb.h"

namespace {

// One fixed time for all samples, so their bytes don't change from run to run.
constexpr uint32_t kTime = 1767225600;

// Each setter takes the result of an assignment to our record, so both sides get their value from
// a single place and can't drift apart. The other overloads work the same way.
void Fill(net::CSItemUseReq& ours, wire::ItemUse& theirs) {
  theirs.set_gid(ours.ItemGID = 40012);
  theirs.set_num(ours.ItemNum = 3);
  theirs.set_id(ours.ItemID = 1001);
  // Our arrays need their count set by hand, and it must match the loop; Protocol Buffers counts
  // what is added. The values are 0, 100 and 200.
  ours.ParamCnt = 3;
  for (int32_t i = 0; i < 3; ++i) theirs.add_param(ours.Param[i] = 100 * i);
}

void Fill(net::CSActorAttrKvData& ours, wire::Attrs& theirs) {
  // Both counts must agree with the loops below, which write ids from 0 up, values to 45000 and
  // floats to about 0.29.
  ours.AttrItemNum = 10;
  ours.AttrFloatItemNum = 30;
  for (uint16_t i = 0; i < 10; ++i) {
    wire::Attr* item = theirs.add_items();
    item->set_id(ours.AttrItem[i]->AttrID = i);
    item->set_value(ours.AttrItem[i]->Value = 5000 * i);
  }
  for (uint16_t i = 0; i < 30; ++i) {
    wire::FloatAttr* item = theirs.add_floats();
    item->set_id(ours.AttrFloatItem[i]->AttrID = i);
    item->set_value(ours.AttrFloatItem[i]->Value = 0.01f * i);
  }
}

void Fill(net::CSMailQueryListRes& ours, wire::Mails& theirs) {
  ours.MailCount = 20;
  for (int32_t i = 0; i < 20; ++i) {
    // The reference points into our record, so what is assigned through it lands in the list
    // entry.
    Ref<net::CSMailListData> mail = ours.MailListData[i];
    wire::Mail* other = theirs.add_mails();
    other->set_id(mail->MailID = 1000000000ull + i);
    other->set_sender(mail->SenderName = "The gardener");
    other->set_sent(mail->SendTime = kTime);
    other->set_expires(mail->ExpireTime = kTime + 86400);
    other->set_title(mail->Title = "Your reward of this week");
    // Set on our side only; the other message shows its annex by having one.
    mail->HaveAttach = 1;
    wire::Award* annex = other->mutable_annex();
    annex->set_type(mail->AnnexData->AwardItemType = 1);
    annex->set_id(mail->AnnexData->AwardItemID = 1001);
    annex->set_count(mail->AnnexData->AwardItemCnt = 50);
    for (int32_t k = 0; k < 3; ++k) annex->add_param(mail->AnnexData->AwardItemParam[k] = k);
    for (int32_t k = 0; k < 2; ++k) annex->add_run_param(mail->AnnexData->AwardItemRunParam[k] = k);
  }
}

// The index makes the three ids differ between members, while the rest is equal for all. The role
// ids are too big for 32 bits, so wide numbers are measured too.
void Fill(net::CSRoleBaseShowData& ours, wire::Profile& theirs, uint32_t i) {
  theirs.set_uin(ours.Uin = 70000000 + i);
  theirs.set_role(ours.RoleID = 5000000000000ull + i);
  theirs.set_role_no(ours.RoleNO = 100000 + i);
  theirs.set_name(ours.RoleName = "Sunflower");
  theirs.set_sex(ours.Sex = 1);
  theirs.set_level(ours.Level = 60);
  theirs.set_vip(ours.VIPLevel = 3);
  theirs.set_fight(ours.FightVal = 1234567);
  theirs.set_duel_fight(ours.PvpDuelFightVal = 234567);
  theirs.set_head(ours.Head = 12);
  theirs.set_head_frame(ours.HeadFrame = 7);
  theirs.set_chat_frame(ours.ChatFrame = 8);
  theirs.set_cloth(ours.ClothID = 2001);
  theirs.set_gun(ours.GunID = 3001);
  theirs.set_last_logout(ours.LastLogoutTime = kTime);
  theirs.set_world(ours.WorldID = 17);
  theirs.set_league(ours.LeagueID = 900001);
  theirs.set_farm_level(ours.FarmLevel = 5);
  theirs.mutable_plants()->set_slots(ours.PlantData->UnlockSlotCnt = 6);
  // Five of the six unlocked slots are in use. This count belongs to our list alone and must match
  // the loop.
  ours.PlantData->FightPlanNum = 5;
  for (uint32_t k = 0; k < 5; ++k) {
    wire::FightPlant* plant = theirs.mutable_plants()->add_plan();
    plant->set_id(ours.PlantData->FightPlanList[k]->PlantID = 4000 + k);
    plant->set_level(ours.PlantData->FightPlanList[k]->Lv = 30);
    plant->set_stars(ours.PlantData->FightPlanList[k]->StarLv = 4);
  }
}

// The most deeply nested sample: 50 members, each with a profile that holds five plants, so 250
// plants in all.
void Fill(net::LeagueMemberData& ours, wire::Members& theirs) {
  ours.MemberCnt = 50;
  for (uint32_t i = 0; i < 50; ++i) {
    Ref<net::LeagueMemberEntry> member = ours.MemberList[i];
    wire::Member* other = theirs.add_members();
    // Picks the overload with an index, which gives the members the Uin values 70000000 to
    // 70000049.
    Fill(*member->RoleBaseData, *other->mutable_profile(), i);
    other->set_joined(member->JoinTime = kTime);
    other->set_position(member->Pos = 4);
    other->set_contribution(member->Contribute = 12000);
    other->set_last_online(member->LastOnlineTime = kTime);
    other->set_week_active(member->WeekActive = 300);
  }
}

// The longest list: 600 small items in three kinds, each with a detail part of its own.
void Fill(net::CSBagData& ours, wire::Bag& theirs) {
  theirs.set_all(ours.IsAll = 1);
  ours.ItemCnt = 600;
  for (uint32_t i = 0; i < 600; ++i) {
    Ref<net::CSItemData> item = ours.ItemData[i];
    wire::Item* other = theirs.add_items();
    other->set_gid(item->ItemGID = 40000 + i);
    other->set_id(item->ItemID = 1000 + i);
    other->set_stack(item->StackCnt = i);
    other->set_created(item->CreateTime = kTime);
    // Remainders 0, 1 and 2 give the types 1, 3 and 4, so there are 200 items of each.
    item->ItemType = i % 3 == 0 ? 1 : i % 3 == 1 ? 3 : 4;
    // The type is set before create is called, and only the detail that belongs to this type is
    // written below.
    item->create();
    if (item->ItemType == 1) other->mutable_goods()->set_last_use(item->Detail->GoodsDetail->LastUseTime = kTime);
    if (item->ItemType == 3) other->mutable_gem()->set_lock(item->Detail->GemDetail->IsLock = 1);
    if (item->ItemType == 4) other->mutable_rune()->set_lock(item->Detail->FuWenDetail->IsLock = 1);
  }
}

// Holds one content in four forms: both records and the bytes of each. The benchmarks build it
// before their loops, so filling and the first encoding are not timed. The buffer of 1 MiB has to
// hold the largest sample.
template <class Ours, class Theirs>
struct Sample {
  Sample() : Buf(1 << 20) {
    Fill(Record, Other);
    Record.pack(Buf);
    Text = Other.SerializeAsString();
  }
  Ours Record;
  Theirs Other;
  ProtoBase::PbWriteBuf Buf;
  std::string Text;
};

// Reads into a new record in each round, so building and destroying the record is part of the
// time.
template <class Ours, class Theirs>
void OursNew(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  for (auto _ : state) {
    Ours record;
    // A new reader for each round starts again at the front of the same bytes.
    ProtoBase::PbReadBuf buf(sample.Buf);
    // Here unpack answers something other than zero when it fails, the reverse of ParseFromString.
    if (record.unpack(buf)) state.SkipWithError("not read");
    benchmark::DoNotOptimize(&record);
  }
  state.SetLabel(std::to_string(sample.Buf.getUsedSize()) + " bytes");
}

// The counterpart of OursNew: the message lives in an arena made in the round, and its memory goes
// with the arena at the end of it.
template <class Ours, class Theirs>
void TheirsNew(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  for (auto _ : state) {
    google::protobuf::Arena arena;
    auto* record = google::protobuf::Arena::CreateMessage<Theirs>(&arena);
    if (!record->ParseFromString(sample.Text)) state.SkipWithError("not read");
    benchmark::DoNotOptimize(record);
  }
  state.SetLabel(std::to_string(sample.Text.size()) + " bytes");
}

// Reads over a record that already holds the same content, so no record is built in the loop. The
// result is handed to DoNotOptimize, which keeps the compiler from dropping the work.
template <class Ours, class Theirs>
void OursAgain(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  for (auto _ : state) {
    ProtoBase::PbReadBuf buf(sample.Buf);
    benchmark::DoNotOptimize(sample.Record.unpack(buf));
  }
}

// ParseFromString clears the message first but keeps memory it can use again, which makes this the
// pair of OursAgain. The message is an ordinary member here, without an arena.
template <class Ours, class Theirs>
void TheirsAgain(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  for (auto _ : state) benchmark::DoNotOptimize(sample.Other.ParseFromString(sample.Text));
}

template <class Ours, class Theirs>
void OursPack(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  for (auto _ : state) {
    // Without this, each round would write behind the one before until the buffer is full.
    sample.Buf.clearUsedData();
    benchmark::DoNotOptimize(sample.Record.pack(sample.Buf));
  }
}

template <class Ours, class Theirs>
void TheirsPack(benchmark::State& state) {
  Sample<Ours, Theirs> sample;
  // Sized once, to the exact length of the encoded message, so the loop needs no new string.
  // SerializeToArray fails if the space is too small.
  std::string text(sample.Text.size(), 0);
  for (auto _ : state) {
    benchmark::DoNotOptimize(sample.Other.SerializeToArray(text.data(), static_cast<int>(text.size())));
  }
}

// Registers six benchmarks for one pair of types, ours and theirs in turn. The last line has no
// semicolon because the place of use brings it.
#define COMPARE(ours, theirs)           \
  BENCHMARK(OursNew<ours, theirs>);     \
  BENCHMARK(TheirsNew<ours, theirs>);   \
  BENCHMARK(OursAgain<ours, theirs>);   \
  BENCHMARK(TheirsAgain<ours, theirs>); \
  BENCHMARK(OursPack<ours, theirs>);    \
  BENCHMARK(TheirsPack<ours, theirs>)

// The samples run from a few numbers, through lists of numbers and texts, to nested members and a
// long bag.
COMPARE(net::CSItemUseReq, wire::ItemUse);
COMPARE(net::CSActorAttrKvData, wire::Attrs);
COMPARE(net::CSMailQueryListRes, wire::Mails);
COMPARE(net::LeagueMemberData, wire::Members);
COMPARE(net::CSBagData, wire::Bag);

}  // namespace
