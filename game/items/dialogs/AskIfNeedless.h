#pragma once

#include <functional>

/// Makes a trade, after a question if the player has no use for what it brings.
void AskIfNeedless(int type, int id, std::function<void()> trade);
