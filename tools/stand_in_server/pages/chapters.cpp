// The normal chapters: which ones are open, what has been passed, and the boxes that wait at their stages.
#include "tools/stand_in_server/chapters.h"

#include <algorithm>

#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/battle_player.h"
#include "proto/chapter_box.h"
#include "proto/level.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"

namespace stand_in {
namespace {
// One value serves for both meanings, so calls that pass it twice ask for normal chapters of
// normal difficulty.
constexpr int32_t kNormal = 1;  // a chapter's type, and its difficulty
constexpr int32_t kForTwo = 2;  // another type, whose chapters open one after another, too
constexpr uint32_t kNoStamina = 21001080, kIsLocked = 20230012;

// An unknown number fails here, so callers that may hold 0 for "none yet" must test for it first.
const ResDef::ChapterConfig& ChapterRow(int32_t chapterId) {
  auto row = LevelTables().GetChapterCfg(chapterId);
  Require(row != nullptr, "there is no such chapter");
  return *row;
}

// A newcomer who begins at a higher level has won the chapters that lead there, and taken their boxes.
ChapterProgress FirstProgress(const GameServer::Role& role) {
  // At level 4 a newcomer has won three chapters, so the third one's last stage becomes the mark
  // for both progress and boxes. The count is capped by the chapters that exist. At level 1, or
  // for someone who is no newcomer, progress begins empty.
  const auto& chapters = LevelTables().GetDiffcultAllChapterCfgs(kNormal, kNormal);
  const size_t won = std::min<size_t>(role.IsNewcomer ? role.Level - 1u : 0u, chapters.size());
  if (won == 0) return {};
  const ResDef::ChapterConfig& last = *chapters[won - 1];
  return {last.ChapterID, last.StageCount, last.ChapterID, last.StageCount};
}

// The first call for a player sets up the progress, whichever handler makes it, so the others
// should come through here and not read the role's record directly. The reference is to the stored
// record: changes to it last.
ChapterProgress& MyProgress(GameServer& server) {
  GameServer::Role& who = server.AskingPlayer();
  ChapterProgress& progress = who.Of<ChapterProgress>();
  if (!progress.HasEntered) progress = FirstProgress(who);
  // Set after the assignment above, which replaces the whole record and the flag with it.
  progress.HasEntered = true;
  return progress;
}

// The number of the first chapter; 0 without any tables.
int32_t FirstChapter(int32_t type = kNormal) {
  auto all = LevelTables().GetDiffcultAllChapterCfgs(kNormal, type);
  return all.empty() ? 0 : all.front()->ChapterID;
}

// The newest chapter that may be played. At stage 2 of 3 it is still the same chapter; at 3 of 3
// it is the next one, unless the row names none, and then the last chapter stays the newest.
// Without any progress it is the first of the type.
int32_t NewestOpen(const ChapterProgress& progress, int32_t type = kNormal) {
  if (progress.Chapter == 0) return FirstChapter(type);
  const ResDef::ChapterConfig& row = ChapterRow(progress.Chapter);
  int32_t next = row.NextChapterList[0];
  return progress.Stage >= row.StageCount && next != 0 ? next : progress.Chapter;
}

// What the player has won together with others.
ChapterProgress ForTwo(GameServer& server) {
  // Only whole chapters count for two, so the last one won is given as passed to its final stage.
  // NewestOpen then moves on to the one after it. With none won both numbers are 0, and no row is
  // looked up.
  const ChallengeMode* mode = FindModeOfChapter(server, FirstChapter(kForTwo));
  const int32_t won = mode ? WonChapter(server, mode->Challenge) : 0;
  return {.Chapter = won, .Stage = won != 0 ? ChapterRow(won).StageCount : 0};
}

// Some chapters for two wait for a chapter that the player passes alone.
bool IsOpenForTwo(GameServer& server, const ResDef::ChapterConfig& row) {
  // Zeros in the list of conditions are empty places. Conditions that name another chapter for two
  // are passed over, since the comparison before has already settled the order among those.
  return row.ChapterID <= NewestOpen(ForTwo(server), kForTwo) &&
         std::ranges::all_of(row.UnlockChapterCondition, [&](int32_t needed) {
           return needed == 0 || ChapterRow(needed).ChapterType == kForTwo || MyProgress(server).Chapter >= needed;
         });
}

void AddOpen(int32_t type, const ChapterProgress& progress, net::CSLevelData& data) {
  net::CSUnLockChapterInfo& open = *data.UnlockList[static_cast<size_t>(data.UnlockCount++)];
  open.ChapterType = type;
  open.Difficult = kNormal;
  open.ChapterID = NewestOpen(progress, type);
  // The stage belongs to the chapter where the player stands. If he has just finished chapter 1
  // and chapter 2 has opened, chapter 2 is told with stage 0 and not with the last stage of
  // chapter 1.
  open.MaxStage = open.ChapterID == progress.Chapter ? progress.Stage : 0;
}

void AddBest(net::CSBattleSimpleRecordData& data, int32_t chapterId, int32_t stage) {
  if (chapterId == 0) return;
  const ResDef::ChapterConfig& row = ChapterRow(chapterId);
  net::CSSimpleChapterDataEntry& best =
      *data.SimpleChapterDataList[static_cast<size_t>(data.SimpleChapterDataCount++)];
  best.ChapterType = row.ChapterType;
  best.Difficult = kNormal;
  best.ChallengeID = row.ChallengeID;
  best.ChapterID = chapterId;
  best.MaxStage = stage;
}

void TellBoxes(GameServer& server) {
  Tell<net::CSNotifyChapterBoxData>(server, [&](auto& notify) {
    const ChapterProgress& progress = MyProgress(server);
    notify.ChapterBoxCount = 1;
    net::CSChapterBoxDataEntry& taken = *notify.ChapterBoxList[0];
    taken.ChapterType = taken.Difficult = kNormal;
    taken.BestChapterID = progress.BoxChapter;
    taken.MaxStage = progress.BoxStage;
  });
}

// Gives all boxes up to where the player has come, from the last one that he took on.
void TakeBoxes(GameServer& server, net::CSBootyAwardList& rewards) {
  ChapterProgress& progress = MyProgress(server);
  // Places are compared as pairs, by chapter first and then by stage. With boxes taken up to (1,
  // 3) and progress at (2, 2), a box at (2, 1) is given, while those at (1, 3) and (2, 3) are not.
  const std::pair reached{progress.Chapter, progress.Stage};
  for (auto chapter : LevelTables().GetDiffcultAllChapterCfgs(kNormal, kNormal)) {
    for (auto box : LevelTables().GetChapterBoxCfg(chapter->ChapterID)) {
      const std::pair place{box->ChapterID, box->ChapterPro};
      if (place <= std::pair{progress.BoxChapter, progress.BoxStage} || place > reached) continue;
      AddUpRewards(rewards, static_cast<uint32_t>(box->RewardID));
      // The mark moves with each box, so a second request finds nothing. It also means that boxes
      // must come in ascending order: one listed after a later place would be passed over.
      std::tie(progress.BoxChapter, progress.BoxStage) = place;
    }
  }
  GiveRewards(server, rewards);
}

// Tells the line-ups with which others were the first to pass the first chapters.
void TellFirstPlans(GameServer& server) {
  constexpr uint32_t kPlants[][4] = {{101, 102, 103, 104}, {105, 101, 106, 102}};
  Tell<net::CSGSFirstPassPlan>(server, [&](auto& notify) {
    for (int32_t chapter = FirstChapter(); chapter < FirstChapter() + 3; ++chapter) {
      net::CSGSFirstPassChapterEntry& entry = *notify.ChapterList[static_cast<size_t>(notify.ChapterCnt++)];
      entry.ChapterID = chapter;
      for (const auto& plants : kPlants) {
        net::CSBattlePlantData& plan = *entry.PlanList[entry.PlanCnt++];
        for (uint32_t id : plants) {
          net::CSBattlePlantEntry& plant = *plan.PlantList[plan.PlantCnt++];
          plant.PlantId = id;
          // Plants grow with the chapter: level 9 in chapter 3.
          plant.Lv = static_cast<uint32_t>(chapter) * 3;
        }
      }
    }
  });
}

// A chapter is free only if its mode has a rule for that and the rule says so now. The check and
// the payment both ask here, so they have to get the same answer within one request.
int32_t StaminaFor(GameServer& server, int32_t chapterId) {
  const ChallengeMode* mode = FindModeOfChapter(server, chapterId);
  const bool isFree = mode && mode->CostsNoStamina && mode->CostsNoStamina();
  return isFree ? 0 : ChapterRow(chapterId).StartCostStma;
}
}  // namespace

// Each lock looks only at its own type and lets others through. For chapters of further types,
// stamina is all that is checked here.
void RefuseUnlessReady(GameServer& server, int32_t chapterId) {
  const ResDef::ChapterConfig& row = ChapterRow(chapterId);
  RefuseUnless(row.ChapterType != kNormal || chapterId <= NewestOpen(MyProgress(server)), kIsLocked);
  RefuseUnless(row.ChapterType != kForTwo || IsOpenForTwo(server, row), kIsLocked);
  RefuseUnless(MoneyOf(server, kStamina) >= static_cast<uint32_t>(StaminaFor(server, chapterId)), kNoStamina);
}

void BeginChapter(GameServer& server, int32_t chapterId) {
  RefuseUnlessReady(server, chapterId);
  BeginInMode(server, chapterId);
  // Paid last, so a chapter that is locked or too costly takes no stamina.
  GiveMoney(server, kStamina, -StaminaFor(server, chapterId));
}

bool HasPassed(GameServer& server, int32_t chapterId) {
  const ChapterProgress& progress = MyProgress(server);
  return progress.Chapter > chapterId ||
         (progress.Chapter == chapterId && progress.Stage >= ChapterRow(chapterId).StageCount);
}

// Returns true only when this call completes the chapter for the first time. With three stages,
// passing 2 gives false, then 3 gives true, and 3 again gives false.
bool PassStages(GameServer& server, int32_t chapterId, int32_t stage) {
  ChapterProgress& progress = MyProgress(server);
  const ResDef::ChapterConfig& row = ChapterRow(chapterId);
  // Cut to the chapter's length, as more stages than it has would break the comparisons of places.
  stage = std::min(stage, row.StageCount);
  if (row.ChapterType != kNormal) return false;
  // Progress never goes back: replaying an earlier place changes and tells nothing.
  if (std::pair{chapterId, stage} <= std::pair{progress.Chapter, progress.Stage}) return false;
  progress.Chapter = chapterId;
  progress.Stage = stage;
  server.TellRolePart(RolePart::Levels);
  server.TellRolePart(RolePart::Battles);
  return stage == row.StageCount;
}

void Page_chapters(GameServer& server) {
  server.AddRolePart(RolePart::Levels, [&server](bool) {
    return Packed<net::CSLevelData>([&](auto& data) {
      AddOpen(kNormal, MyProgress(server), data);
      // Without tables for this type there is no chapter to name, so the entry is left out.
      if (FirstChapter(kForTwo) != 0) AddOpen(kForTwo, ForTwo(server), data);
    });
  });
  server.AddRolePart(RolePart::Battles, [&server](bool) {
    return Packed<net::CSBattleSimpleRecordData>([&](auto& data) {
      AddBest(data, MyProgress(server).Chapter, MyProgress(server).Stage);
      for (auto [challenge, chapter] : WonChapters(server)) {
        // The test for 0 is needed here although AddBest has its own, because the row is looked up
        // before AddBest is called.
        if (chapter != 0) AddBest(data, chapter, ChapterRow(chapter).StageCount);
      }
    });
  });
  server.OnEnter([&server] {
    TellBoxes(server);
    TellFirstPlans(server);
  });
  Answer<net::CSRecvChapterBoxAwardReq, net::CSRecvChapterBoxAwardRes>(
      server, [&server](const auto&, auto& reply) {
        TakeBoxes(server, *reply.BootyAwardList);
        // Only now is it known whether a box was due. If none was, the mark hasn't moved, so
        // refusing leaves the progress as it was.
        RefuseUnless(reply.BootyAwardList->AwardItemCnt != 0, kNothingDue);
        TellBoxes(server);
      });
  server.Gm("chapter", [&server](const GmWords& words) {  // passes all up to this chapter, or to a stage of it
    auto chapter = static_cast<int32_t>(NumberIn(words, 0));
    // Without a second number the whole chapter is passed.
    auto all = static_cast<uint32_t>(ChapterRow(chapter).StageCount);
    PassStages(server, chapter, static_cast<int32_t>(NumberIn(words, 1, all)));
  });
}

}  // namespace stand_in
