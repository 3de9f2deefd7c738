#pragma once

#include "engine/ui/Panel.h"

class BirthPoints;
struct MonsterInfo;
struct Pet;

/// The map during a run: every defender as a unit that acts, and the monsters as they come. It lies on the list that
/// holds them all.
class InvasionView : public Panel {
public:
	bool IsOpen() const { return isOpen; }
	void Begin(Ref<BirthPoints> births);
	void End();

	void AddMonster(const std::shared_ptr<MonsterInfo> &monster, int index);
	void AddPet(const std::shared_ptr<Pet> &pet, std::string name);
	/// After pets were placed or taken back.
	void ResetInvasionPetList();

	void Frame() override;

private:
	Task InitMonsterList(Ref<BirthPoints> births);
	void SetSibling();

	bool isOpen = false;
	double SibingTime = 0;
};
