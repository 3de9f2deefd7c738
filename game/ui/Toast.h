#pragma once

#include "game/app/Words.h"
#include "game/ui/GameHintPanel.h"

/// A short message that goes by itself.
inline void Toast(std::string text) { GameHintPanel::InitSuspension(std::move(text)); }
/// The same with a row of the word table: `return Toast(Words::NotEnoughGold);`
inline void Toast(int word) { Toast(Word(word)); }
