/*
 * Builds the list of numbered line-ups, either the player's own attack or guard teams or somebody
 * else's from JSON. Both ways empty the list first and then clone one row for each line-up and one
 * icon for each unit in it. For the player's own, the data comes fresh from the places that the
 * units keep, so the list is rebuilt after an edit instead of being patched. A change button opens
 * the editor, whose callback compares the places before and after. What it finds is remembered
 * until the panel closes and is then passed on.
 */
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/lineups/MuseumFormationSquarePanel.h"
#include "game/pets/widgets/PetCell.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"

namespace Museum {

COMPONENT_NAME(MuseumFormationPanel)
SCREEN(MuseumFormationPanel, .taps = Screen::Guided, .parts = {{"Content/Ret", Screen::Free}})

enum : int { AttackTeams = 3397, GuardTeams = 3398, Team = 3406, Change = 3407, Rules = 3462 };

void MuseumFormationPanel::Created() {
	OnClick("Content/Ret", &MuseumFormationPanel::OnClose);
	OnClick("Content/Help", [this] { OnClickHelp(); });
	// A preview is left alone, since rebuilding would put the player's own line-ups in place of
	// the ones being looked at.
	Uncovered::screens->Add(*this, [this] { // a companion has another duty, or a day's blessing has ended
		if (!isPreview) InitFormation_Edit();
	});
}

void MuseumFormationPanel::Init(PetProjectionType type, std::function<void(bool)> callback) {
	// Any type but attack or guard is refused before a field changes, because the keys of the
	// line-ups are made from it.
	if (!MuseumFormations::IsFormation(type)) return Log::Error("未知类型");
	museumPetProjectionType = type;
	closeCallback = std::move(callback);
	isPreview = false;
	SetText("Content/Title", Word(type == MuseumFormations::Guards ? GuardTeams : AttackTeams));
	// Strength that has come back by now is added first, so that the rows are built from current
	// values.
	Museum::UpdateStateValue();
	InitFormation_Edit();
}

NodeRef MuseumFormationPanel::AddFormation(int index, int combat) {
	NodeRef item = Util::CloneObj(At("Content/Item"), At("Content/FormationList/Viewport/Content"));
	item->name = AsText(index);
	item->Find<Text>("Name")->text = Format(Word(Team), index);
	// A strength of 0, as for a line-up with nobody in it, leaves the text blank.
	item->Find<Text>("Combat")->text = combat > 0 ? Word(Words::Strength) + Word(Words::Colon) + AsText(combat) : "";
	return item;
}

// The first unit takes away the note that nobody is there; a row that gets none never reaches
// this. A null member is the hero: he gets no level here, and his portrait is set afterwards by
// ShowHero.
NodeRef MuseumFormationPanel::AddUnit(const NodeRef &item, const LineUp::Member &member) {
	NodeRef unit = Util::CloneObj(At("Content/PetItem"), item->At("Formation"));
	item->At("Nobody")->Show(false);
	if (member) ShowPetIcon(unit->At("Icon"), *member);
	unit->Find<Text>("LV")->text = member ? Word(Words::Level) + AsText(member->StarStrengthenLV) : "";
	return unit;
}

static void ShowHero(const NodeRef &unit, int heroID) {
	unit->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadSquare(AsText(heroID));
}

void MuseumFormationPanel::InitFormation_Edit() {
	Util::RemoveChildren(At("Content/FormationList/Viewport/Content"));
	for (int index = 1; index <= MuseumFormations::Formations; index++) {
		Formation formation = Museum::GetFormationByIndex(museumPetProjectionType, index);
		NodeRef item = AddFormation(index, MuseumFormations::CombatOf(formation));
		auto add = [&](const LineUp::Member &member) {
			NodeRef unit = AddUnit(item, member);
			// Only attacks wear units out, so guards get no such mark. The lambda holds the member
			// itself, not a reference to the loop's variable, which is gone when the mark is
			// worked out again.
			if (museumPetProjectionType == MuseumFormations::Attacks)
				Uncovered::Keep(unit->Find<Text>("Resume"), [member] { return MuseumRecovery::Mark(member); });
			return unit;
		};
		// The hero comes before the pets, and his icon gets no click, unlike theirs.
		if (formation.hasHero) ShowHero(add(nullptr), PlayerData::GetHero()->ID);
		for (const auto &pet : formation.petList)
			add(pet)->Find<Button>("")->click.Set([pet] {
				if (auto info = Open<PropInfoPanel>()) info->InitHomePet(pet);
			});
		item->Find<Text>("ModifyButton/Text")->text = Word(Change);
		item->Find<Button>("ModifyButton")->click.Set([this, index] { OnClickEditor(index); });
	}
}

void MuseumFormationPanel::OnClickEditor(int formationIndex) {
	auto editor = Open<MuseumFormationSquarePanel>();
	if (!editor) return;
	// Where its pets stand. The hero's place alone is no change that others have to hear of.
	auto now = [type = museumPetProjectionType, formationIndex] {
		std::string key = Museum::FormationKey(type, formationIndex);
		Formation formation = Museum::GetFormationByIndex(type, formationIndex);
		std::vector<std::pair<std::shared_ptr<Pet>, std::string>> places;
		// PlaceIn cannot be null here: GetFormationByIndex took just those pets for which it found
		// a place under this same key.
		for (const auto &pet : formation.petList) places.emplace_back(pet, *Museum::PlaceIn(pet, key));
		// Sorted by pet, so that a different order in the pet house does not pass for a change. A
		// pet moved to another cell does count, as its text differs.
		std::ranges::sort(places);
		return std::pair(formation.hasHero, places);
	};
	// `before` is worked out while the callback is made, ahead of any editing, and `now` runs
	// again when the editor closes. The list is rebuilt even if nothing differs. `self` is checked
	// because this panel may have gone by then.
	editor->Init(museumPetProjectionType, formationIndex, [self = Ref(this), now, before = now()] {
		if (!self) return;
		if (now() != before) self->formationChanged = true;
		self->InitFormation_Edit();
	});
}

void MuseumFormationPanel::Init_Preview(std::string title, const Json &formation) {
	isPreview = true;
	SetText("Content/Title", std::move(title));
	Util::RemoveChildren(At("Content/FormationList/Viewport/Content"));
	for (int index = 1; index <= MuseumFormations::Formations; index++) {
		// Line-ups are looked up by number as text, "1" to "3", the way GetFormation writes them.
		const Json &one = formation["battleFormation"][AsText(index)];
		NodeRef item = AddFormation(index, one["combat"].Int());
		item->At("ModifyButton")->Show(false);
		if (one.Has("hero")) ShowHero(AddUnit(item, nullptr), one["hero"]["heroID"].Int());
		// These pets exist for the icons only. They carry an ID, an awakening level and a level,
		// and everything else keeps its default, so they get no click that would open their
		// details.
		for (const Json &pet : one["petList"].Elements())
			AddUnit(item,
			        std::make_shared<Pet>(Pet{
			            .ID = pet["ID"].Int(), .awakenLv = pet["awakeLv"].Int(), .StarStrengthenLV = pet["lv"].Int()}));
	}
}

void MuseumFormationPanel::OnClickHelp() {
	if (auto hint = Open<SmallHintPanel>())
		hint->Init_2(Word(Words::Note), Word(Rules), Word(Words::OK), "", {}, Align::MiddleLeft);
}

void MuseumFormationPanel::OnClose() {
	// Changed guards are handed on before the callback runs. Attack line-ups and previews skip
	// this, and so does a visit that left everybody in place.
	if (!isPreview && museumPetProjectionType == MuseumFormations::Guards && formationChanged)
		Museum::ChangedDefenseFormation(Museum::GetDefenseFormation(), {});
	auto callback = std::move(closeCallback);
	LoadPanel::ClosePanel(node);
	if (callback) callback(formationChanged);
}

}
