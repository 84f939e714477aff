#include "battle/files/command_text.h"

#include <map>

#include "base/codec/field_access.h"
#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "battle/command/frame_cmds.h"
#include "schema/tables/field_text.h"

namespace BattleCore {
namespace {

constexpr size_t kMaxFileSize = 1 << 20;  // larger than any recording

struct Content {
  const ProtoBase::RecordTable& table;
  void* record;
};

// The values of a command, without its type.
Content ContentOf(const BattleFrameCmd& cmd) {
  const ProtoBase::RecordTable& all = tables::BattleFrameData;
  const ProtoBase::Field& member = all.Fields[all.Pick(static_cast<int32_t>(FrameCmdType(cmd.Type)))];
  return {*member.Nested, ProtoBase::GetRef(ProtoBase::Bytes(cmd.Data.Get()) + member.Offset)};
}

FrameCmdType TypeNamed(std::string_view name) {
  const ProtoBase::EnumTable& types = tables::FrameCmdType;
  for (uint32_t i = 0; i < types.Count; ++i) {
    if (types.Values[i].Name == name) return static_cast<FrameCmdType>(types.Values[i].Number);
  }
  throw GameError(Format("there is no command {0}", name));
}

// Sets a value from "name=value". Commas separate the elements of a list.
void SetValue(const Content& content, std::string_view word) {
  const size_t sign = word.find('=');
  if (sign == std::string_view::npos) throw GameError(Format("{0} has no value", word));
  FieldPath(content.table, word.substr(0, sign))
      .Set(content.record, Replace(std::string(word.substr(sign + 1)), ",", " "));
}

void ReadLine(std::string_view line, InputCmdDataSet& commands) {
  std::vector<std::string_view> words = Split(line, ' ');
  std::erase(words, std::string_view());
  uint32_t frame = 0, player = 0;
  if (!ParseNumber(words[0], frame)) throw GameError(Format("{0} is no frame", words[0]));
  if (words.size() == 2 && words[1] == "end") {
    commands.TotalRunFrameCount = frame;
    return;
  }
  if (words.size() < 3 || !ParseNumber(words[1], player)) throw GameError("player and command are missing");
  const Ref<BattleFrameCmd> cmd = BuildFrameCmdData(TypeNamed(words[2]));
  for (size_t i = 3; i < words.size(); ++i) SetValue(ContentOf(*cmd), words[i]);
  commands.AddCmd(frame, player, cmd);
}

std::string CommandText(const BattleFrameCmd& cmd) {
  std::string text(EnumName(FrameCmdType(cmd.Type)));
  const Content content = ContentOf(cmd);
  for (uint32_t i = 0; i < content.table.FieldCount; ++i) {
    const ProtoBase::Field& field = content.table.Fields[i];
    const std::string value = Replace(FieldText(field, content.record), " ", ",");
    if (value != "0") text += Format(" {0}={1}", field.Name, value);
  }
  return text;
}

}  // namespace

InputCmdDataSet ReadCommands(const std::string& file, std::string_view text) {
  InputCmdDataSet commands;
  int32_t number = 0;
  for (std::string_view line : Split(text, '\n')) {
    ++number;
    line = Trim(line);
    if (line.empty() || line[0] == '#') continue;
    try {
      ReadLine(line, commands);
    } catch (const GameError& error) {
      throw GameError(Format("{0}:{1}: {2}", file, number, error.what()));
    }
  }
  return commands;
}

std::string CommandsText(const InputCmdDataSet& commands) {
  std::multimap<uint32_t, std::string> lines;  // by frame, the first player first
  for (const InputCmdDataPlayerSet& player : commands.Players()) {
    for (const InputCmdFrameData& frame : player.Frames()) {
      for (const Ref<BattleFrameCmd>& cmd : frame.m_listCmd) {
        lines.emplace(frame.m_frameId,
                      Format("{0} {1} {2}\n", frame.m_frameId, player.PlayerID(), CommandText(*cmd)));
      }
    }
  }
  std::string text;
  for (const auto& [frame, line] : lines) text += line;
  return text + Format("{0} end\n", commands.TotalRunFrameCount);
}

std::string PackCommands(const InputCmdDataSet& commands) {
  std::string bytes(kMaxFileSize, '\0');
  ProtoBase::PbWriteBuf packed(reinterpret_cast<uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  if (!commands.ToSerilizeData(packed)) throw GameError("these are more commands than can be saved");
  bytes.resize(packed.getUsedSize());
  return bytes;
}

InputCmdDataSet UnpackCommands(const std::string& bytes) {
  ProtoBase::PbReadBuf packed(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  InputCmdDataSet commands;
  const bool isRead = commands.FromSerilizeData(packed) && packed.getLeftSize() == 0;
  if (!isRead) throw GameError("these are no recorded commands, or they are damaged");
  return commands;
}

InputCmdDataSet ReadCommandFile(const std::string& path) {
  const std::string bytes = OpenedFile(path).ReadAll();
  return path.ends_with(".txt") ? ReadCommands(path, bytes) : UnpackCommands(bytes);
}

void WriteCommandFile(const std::string& path, const InputCmdDataSet& commands) {
  const std::string bytes = path.ends_with(".txt") ? CommandsText(commands) : PackCommands(commands);
  if (!ReplaceFile(path, bytes)) throw GameError(Format("{0} can't be written", path));
}

}  // namespace BattleCore
