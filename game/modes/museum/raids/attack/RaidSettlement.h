#pragma once

#include "game/modes/museum/raids/records/MuseumCombatProcess.h"

struct PropInfo;

namespace Museum {

/// What comes of a raid. It is reported, and the player gets what the service's answer says, whatever is open by then.
class RaidSettlement {
public:
	/// Once it is decided. One whose answer is lost can be reported again, and counts once.
	static void Report(const std::shared_ptr<MuseumCombatProcess> &raid);
	/// The player has seen its last fight, and hears what has come of the raid as soon as that is known.
	static void Show(const std::shared_ptr<MuseumCombatProcess> &raid);

	/// The goods of an attack or a revenge; empty when it has failed.
	static Records<PropInfo> GoodsOf(const MuseumCombatProcess &raid, const Json &answer);

private:
	static void IntrusionAnswered(const std::shared_ptr<MuseumCombatProcess> &raid, const Json &answer);
	static void StealAnswered(const std::shared_ptr<MuseumCombatProcess> &raid, const Json &answer);
	static void Note(const MuseumCombatProcess &raid);
	static void Tell(const std::shared_ptr<MuseumCombatProcess> &raid, std::function<void()> tell);
};

}
