#pragma once

namespace CSV {
class survive_instance_event;
}

namespace NewMap_2 {

/// What a formation fight on an exploration map brings and costs, whoever was fought. What an ordinary enemy leaves is
/// shown, and taken, in the fight's own settlement.
class FightSpoils {
public:
	static void ReportBegin(const CSV::survive_instance_event &event);
	/// The fight is over: his gear wears, and a beaten boss leaves its things in the bag, and others for home.
	static void Take(const CSV::survive_instance_event &event, bool isWon);
	/// He got away without a fight, perhaps not with everything.
	static void Flee();
};

} // namespace NewMap_2
