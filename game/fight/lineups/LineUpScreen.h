#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/scene/Node.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/lineups/LineUp.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"
#include "game/units/Pet.h"

#include <functional>
#include <optional>

class FormationBoard;
class LineUpSearch;
class UnitHandle;
struct PropInfo;

/// What all line-up screens share, and layouts fill with <lineup>: the board, the list from which units are dragged
/// onto it, their pop-up and the help. A screen says where its line-up is kept, and what the fight button does.
class LineUpScreen : public Panel {
public:
	using Member = LineUp::Member;
	enum class HeroPart { Fixed, Removable, Absent };

	std::shared_ptr<NewFightData> newFightData = std::make_shared<NewFightData>();
	const LineUp &Placed() const { return lineUp; }

	/// What letting go of a unit over a cell does, from the list or from the board. Whether anything has changed.
	bool Drop(const Member &member, BoardCell cell);
	void OnClickSquareBtn();
	void OnClickRetreat();
	virtual void OnClickFightBtn() = 0;
	virtual void OnClose();

	void Created() override;
	void Hidden() override;

protected:
	// What a screen sets before it calls Begin.

	Records<Pet> *PetList = nullptr; ///< those on offer, at first the pet house; it is sorted in place
	LineUp lineUp;
	HeroPart heroPart = HeroPart::Removable;
	NewFightType newFightType = NewFightType::其他;
	bool canDrag = true;
	/// Everybody stands on the board and stays there: no list is shown.
	bool isParty = false;
	bool usesBothSides = false;

	// What it may change.

	/// Writes the line-up to where it is kept, and builds the player's side of newFightData from it.
	virtual void Apply() = 0;
	/// Whether a pet is in the list at all.
	virtual bool IsListed(const Pet &pet) const;
	/// Whether a unit may be placed now: for its level, its life, or those who stand already. Nobody else is on offer,
	/// neither to the player nor to the automatic arrangement.
	virtual bool MayPlace(const Member &member) const { return true; }
	/// Whether the large button would do more than say what is missing.
	virtual bool MayStart() const { return IsHaveHeroUnit(); }
	/// Adds marks to the item of a unit in the list, after each change.
	virtual void MarkItem(NodeRef item, const Member &member) {}
	virtual void ArrangeUnits(const std::vector<Member> &pets);
	virtual void ClearUnitList() { lineUp.Clear(heroPart == HeroPart::Removable); }
	/// While a tutorial runs, nothing else can be dragged.
	virtual bool TutorialAsksFor(const Member &member, std::optional<BoardCell> cell) const { return false; }
	/// What the pop-up adds to a name. `unit` is null for one in the list.
	virtual std::string NameSuffix(const Member &member, FightUnit *unit) const { return ""; }
	/// With which share of his health one in the list would go into the fight; none if the hero brings his wounds
	/// along.
	virtual std::optional<double> HealthLeft(const Member &member) const { return 1; }
	/// The row of the word table that says why nobody else is on offer.
	virtual int WhyNobodyElse() const;
	/// That with the rules.
	virtual int RulesText() const;
	virtual void OnClickHelpBtn();

	/// Until the player wants another order, the list goes by combat power, and so does the automatic arrangement.
	void PutStrongestFirst();
	/// Shows everything, once the line-up is loaded and the enemy's side is built.
	void Begin();
	/// After any change of the line-up.
	void Changed();
	void ShowEnemy();
	/// Sorts the pets and makes their items anew.
	void InitUnitList();
	/// Those pets whose text under that key is a place where they can stand.
	void LoadPets(Shared<OrderedMap<std::string, std::string>> Pet::*places, PetProjectionType type);
	/// The hero's place, in the form in which a fight takes it.
	FightUnit HeroPlace() const;
	bool IsHaveHeroUnit() const;
	/// Opens the fight screen, and closes this one in the next frame.
	void StartFight(int lv, NewFightType type, int fights = 1, std::function<void(int result)> callback = nullptr,
	                Records<PropInfo> usedProps = {}, int otherPara = 0);

	Ref<FormationBoard> board;

private:
	struct ListItem {
		Member member;
		NodeRef node;
	};

	void AddItem(const Member &member, std::string name);
	void ShowItems();
	/// Whether the chosen tab shows it.
	bool IsInTab(const Pet &pet) const;
	void ShowSide(bool players);
	void ShowTabs();
	void MakeMovable(UnitHandle &handle, const Member &member, NodeRef carried, std::function<void(bool)> lift);
	BoardCell CellUnder(const NodeRef &carried) const;
	void ClickUnitItem(NodeRef item, const Member &member);
	void ClickSquareItem(NodeRef view, FightUnit &unit);
	void BindHelp();
	void InitHelpUI();
	Task WaitClosePanel();

	Ref<LineUpSearch> search;
	Ref<UnitCard> card;
	std::vector<ListItem> items;
	int ClickTips = 0, HelpTagID = 1;
	bool isLeaving = false;
};
