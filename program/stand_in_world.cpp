#include "program/stand_in_world.h"

#include "base/format.h"
#include "base/machine_clock.h"
#include "base/text.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/frame/stand_still.h"
#include "engine/web/scripted_web.h"
#include "tools/stand_in_server/battles.h"

StandInWorld::StandInWorld(std::string webAnswers)
    : m_answers(std::move(webAnswers)),
      m_server({.PacketKey = Settings::Get("packet_key"),
                .HasRole = false,
                .BattleVersion = stand_in::kBattleVersion,
                .Seconds = &OutsideTime}) {
  machine_clock::GoOn();  // the server has its own clock, and both must agree
  SetWebAnswers(m_answers);
  Frame::OnInput.Add<&StandInWorld::Serve>(this);
}

StandInWorld::~StandInWorld() {
  Frame::OnInput.Remove<&StandInWorld::Serve>(this);
  Web::Use(nullptr);
}

std::string StandInWorld::LetIn(std::string account) {
  SetWebAnswers(Replace(m_answers, "\"uin\":7", "\"uin\":" + account));
  return account;
}

void StandInWorld::Rest(float seconds) { m_restsUntil = OutsideTime() + seconds; }

void StandInWorld::Serve() {
  if (OutsideTime() >= m_restsUntil) m_server.Update();
}

void StandInWorld::SetWebAnswers(const std::string& answers) {
  ScriptedWeb& web = ScriptedWeb::Install(Replace(answers, "{port}", NumberText(m_server.Port())));
  web.Ask = [this](const std::string& address) { return m_server.AskByWeb(address); };
}
