/*
 * Lets the player fill the places of a team and, when Init has given an island, starts a challenge
 * for it. The team lives in IslandEliminateData: a tap changes it there at once, and InitContent
 * redraws list, slots and button from it. The confirm button leads through OnClickTrue and
 * OnClickFightBtn to OccupyIsland, whose answer arrives in OccupyAnswered and opens the board. The
 * attribute filter belongs to this panel and affects only the list.
 */
#include "game/modes/islands/tiles/ElimimateLineUpPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/tiles/ElimimateRestraintPanel.h"
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"
#include "game/net/requests/Payload.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/island_triple_pet_def.h"

namespace IslandsPlunder {

using NetServices::Payload;

COMPONENT_NAME(ElimimateLineUpPanel)
SCREEN(ElimimateLineUpPanel, .taps = Screen::Guided,
       .parts = {{"Content/Scroll View", Screen::Free}, {"Content/Slots", Screen::Free}})

namespace {

enum : int {
	// The names of the attributes lie in a row from here: attribute 1 is text 1460, attribute 5 is
	// 1464.
	FirstAttribute = 1460,
	TooLate = 2967,
	NoRoom = 3056,
	NotComplete = 3193,
	NobodyElse = 3196,
	Damage = 3214
};

constexpr int Attributes = 5;

} // namespace

void ElimimateLineUpPanel::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/TrueBtn", [this] { OnClickTrue(); });
	OnClick("Content/SearchingBtn", [this] { OnClickSearching(); });
	OnClick("Content/Searching/BG", [this] { OnClickSearching(); });
	OnClick("Content/Restraint", [] { Open<ElimimateRestraintPanel>(); });
	InitContent();
}

// Created does not read these two, so Init may follow it. Without this call island stays null, and
// OnClickTrue then merely closes the panel.
void ElimimateLineUpPanel::Init(std::shared_ptr<Island> fought, ChallengeType type) {
	island = std::move(fought);
	challengeType = type;
}

Vec3 ElimimateLineUpPanel::GetGuidePosition(int GuideID) const {
	constexpr int Restraint = 4005, Close = 4008;
	return PositionOf(GuideID == Close       ? At("Content/Ret")
	                  : GuideID == Restraint ? At("Content/Restraint")
	                                         : NodeRef());
}

void ElimimateLineUpPanel::InitContent() {
	InitPetList();
	InitPetCardSlot();
	ShowAsReady(At("Content/TrueBtn"), IslandEliminateData::Instance->LineUpIsEnough());
}

void ElimimateLineUpPanel::InitPetList() {
	NodeRef list = At("Content/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	bool isAnybodyLeft = false;
	for (auto &pet : CSV::island_triple_pet_def::ms_table) {
		if (!IslandEliminateData::Instance->PetIsInHouse(pet.id()) ||
		    IslandEliminateData::Instance->PetIsLineUp(pet.id()))
			continue;
		// Set before the filter is applied, so that the text below can tell a filter that matches
		// nobody from a player who has nobody left to choose.
		isAnybodyLeft = true;
		if (!SiftAttribID.empty() && !Util::ArrayContain(SiftAttribID, pet.pet_attribute())) continue;
		NodeRef item = Util::CloneObj(At("Content/Item"), list);
		item->name = AsText(pet.id());
		item->Find<Image>("Icon")->sprite = LoadSprite::GetUnitIcon(pet.res_id());
		item->Find<Image>("Attrib")->sprite = LoadSprite::GetDamageTypeIcon(pet.pet_attribute());
		item->Find<Text>("Name")->text = DescFormat::GetDesc(pet.pet_name());
		item->Find<Text>("Damage")->text = Word(Damage) + Word(Words::Colon) + AsText(pet.pet_damage());
		item->Find<Button>("")->click.Set([this, id = pet.id()] {
			if (!IslandEliminateData::Instance->AddLineup(id)) Toast(NoRoom);
			InitContent();
		});
	}
	SetText("Content/None",
	        list->Count() == 0 ? Word(isAnybodyLeft ? int(PetWords::NoneMatches) : int(NobodyElse)) : "");
}

void ElimimateLineUpPanel::InitPetCardSlot() {
	for (int place = 0; place < IslandEliminateData::MaxPetCount; place++) {
		auto *pet = IslandEliminateData::Instance->LineUpPet(place);
		NodeRef slot = At("Content/Slots")->At(AsText(place));
		slot->At("Add")->Show(!pet);
		for (const char *part : {"Attrib", "Icon"}) slot->At(part)->Show(pet != nullptr);
		slot->Find<Text>("Name")->text = pet ? DescFormat::GetDesc(pet->pet_name()) : "";
		// Set on empty places too, so DeleteLineUpByIndex is also called for a place that holds
		// nobody. The place keeps its number while InitContent moves the companion back into the
		// list.
		slot->Find<Button>("")->click.Set([this, place] {
			IslandEliminateData::Instance->DeleteLineUpByIndex(place);
			InitContent();
		});
		if (!pet) continue;
		slot->Find<Image>("Attrib")->sprite = LoadSprite::GetDamageTypeIcon(pet->pet_attribute());
		slot->Find<Image>("Icon")->sprite = LoadSprite::GetUnitPicture(pet->res_id());
	}
}

// The filter

void ElimimateLineUpPanel::OnClickSearching() {
	NodeRef area = At("Content/Searching");
	// Hiding the area leaves SiftAttribID as it is, so the list stays filtered and the ticks
	// return when the area is opened again.
	area->Show(!area->Shown());
	if (area->Shown()) InitSeachUI();
}

void ElimimateLineUpPanel::InitSeachUI() {
	NodeRef list = At("Content/Searching/List");
	Util::RemoveChildren(list);
	for (int attribute = 1; attribute <= Attributes; attribute++) {
		NodeRef item = Util::CloneObj(At("Content/Searching/Item"), list);
		item->name = AsText(attribute);
		item->Find<Text>("Text")->text = Word(FirstAttribute + attribute - 1);
		item->At("Tick")->Show(Util::ArrayContain(SiftAttribID, attribute));
		item->Find<Button>("")->click.Set([this, attribute] {
			// std::erase returns how many entries it removed; 0 means the attribute was not
			// ticked, so it is added. With {2, 5}, a tap on 5 leaves {2}, and a tap on 3 gives {2,
			// 5, 3}.
			if (std::erase(SiftAttribID, attribute) == 0) SiftAttribID.push_back(attribute);
			InitSeachUI();
			InitPetList();
		});
	}
}

// The challenge

void ElimimateLineUpPanel::OnClickTrue() {
	if (!IslandEliminateData::Instance->LineUpIsEnough()) return Toast(NotComplete);
	if (!island) return LoadPanel::ClosePanel(node);
	OnClickFightBtn();
}

void ElimimateLineUpPanel::OnClickFightBtn() {
	if (challengeType == ChallengeType::TileCandidate && !island->TakesCandidates()) return Toast(TooLate);
	Json pets = Json::Array();
	for (int pet : IslandEliminateData::Instance->Lineup) pets.Add(pet);
	// The panel may be gone before the answer comes, so the callback holds a Ref and drops the
	// answer when that is empty.
	IslandsPlunder::Instance->OccupyIsland(island->id, challengeType, pets, [self = Ref(this)](const Json &answer) {
		if (self) self->OccupyAnswered(answer);
	});
}

void ElimimateLineUpPanel::OccupyAnswered(const Json &answer) {
	auto &plunder = *IslandsPlunder::Instance;
	// Take gets the answer before the check, and so also when the fight is refused.
	plunder.Take(*island, answer);
	if (!Refusals::MayFight(answer)) return Refusals::Tell(answer);
	plunder.currentFightIsland = island;
	// Unless monsterInfo unpacks to an object, board stays an empty Ref and the method ends here,
	// with this panel still open.
	Json monsters = Payload::Unquoted(answer["monsterInfo"]);
	auto board = monsters.IsObject() ? Open<ThreeConsumerGamePanel_Island>() : Ref<ThreeConsumerGamePanel_Island>();
	if (!board) return;
	board->Init(island, monsters);
	LoadPanel::ClosePanel("IslandsPlunderSerchPanel");
	if (challengeType == ChallengeType::TileCandidate)
		TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "参与候补", "*");
}

} // namespace IslandsPlunder
