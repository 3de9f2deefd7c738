#pragma once

#include "service/summit/Cup.h"

/// The battles of the player who is at the screen. They go on by themselves, step by step, and he is told of each.
namespace Service::Summit {

namespace Push {
enum { Countdown = 2000, Start, Confirm, LineUp, Battle, Bye = 2006, Result, EveningOver, Out, CupOver = 2012 };
}

void Tell(State &state, Cup &cup, int64_t user, int type, Json content);
/// With the round, as most of them have it.
Json AddRound(const Cup &cup, Json content);
Json Describe(State &state, const Entrant &entrant);

/// Goes on with that phase now, and from there after that time.
void Enter(State &state, Cup &cup, Phase phase, int64_t time, int seconds = 0);
/// He has answered the call to his battle.
void Arrange(State &state, Cup &cup);
/// Both sides have their line-up: his game fights it.
void BeginFight(State &state, Cup &cup);
/// Notes the result of his battle, and tells him.
void TellResult(State &state, Cup &cup, Result result);

} // namespace Service::Summit
