#pragma once

#include "game/fight/lineups/LineUpScreen.h"
#include "game/pets/lineups/PetOutings.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

class CountControl;

/// The line-up before a formation fight against the herd of an event, on an outing or on an expedition. Those who
/// travel are on the board already: the first time they find their places by themselves, afterwards the player moves
/// them.
class OutMapSquarePanel : public Dialog<OutMapSquarePanel, LineUpScreen> {
public:
	using FightEnd = std::function<void(int result)>;
	static constexpr int NotFought = 4;

	/// The event is a row of survive_instance_event on an expedition, else one of instance_event_def. On expeditions
	/// the callback gets 1 for a win, 2 for a defeat and NotFought when it did not come to a fight.
	void Init(int EventID, ScenarioType type, FightEnd callback = nullptr);

	void OnClickFightBtn() override;
	void OnClose() override;
	void Created() override;

private:
	void Apply() override;
	int RulesText() const override;

	bool IsExpedition() const { return scenarioType == ScenarioType::新副本; }
	Records<Pet> &Slots() const;
	/// Whether they have been arranged since the pets were chosen.
	bool &IsArranged() const;
	PetProjectionType LineUpKey() const;
	int MonsterGather() const;
	int MonsterMaxNum() const;
	void TakePlaces();
	std::string WhoIsDown() const;

	void InitUseProp();
	void OnClickUsePropItem(NodeRef item);
	Records<PropInfo> TickedProps() const;

	int EventID = 0;
	ScenarioType scenarioType = ScenarioType::外出场景;
	FightEnd fightEndCallback;
	Records<Pet> party; ///< those of the slots that can fight
	Ref<CountControl> fights;
};
