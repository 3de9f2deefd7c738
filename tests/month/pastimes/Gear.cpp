/*
 * Does the player's chores with his gear by tapping through panels, while the predicates read the
 * game's state directly. One call of Play serves one kind: artifacts first, then their show at
 * home, then worn pieces, and albums with talismans last. IsOffered asks the same predicates as
 * Play, so a new chore has to be added to both. The loops ask the state anew after each tap that
 * changes it, because every step uses up what the next one might need.
 */
#include "engine/base/Texts.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/home/yard/Homecoming.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/talismans/Talismans.h"
#include "game/save/GameInfoData.h"
#include "game/world/MapIds.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;

namespace {

constexpr char Functions[] = "PlayerInfoPanel/Content/BG/1/Left/1/Function/";

// Pieces

/// Of a kind that he does not wear yet.
bool HasNewPiece() {
	// An entry of the bag may have a count of zero, which offers nothing to put on. A negative
	// answer for the ID means that none of that kind is worn.
	return std::ranges::any_of(GameInfoData::Me->foreverEquipSystem->ForeverEquipBag, [](auto &piece) {
		return piece->Num > 0 && ForeverEquipment::GetSameIDEquipRaic(piece->ID) < 0;
	});
}

// Gives the lowest empty place, or -1 when all are taken. With places 0 and 1 filled and 2 empty,
// the loop stops at 2.
int FreePlace() {
	int place = 0;
	while (place < ForeverEquipment::Places && ForeverEquipment::Worn(place)) place++;
	return place < ForeverEquipment::Places ? place : -1;
}

bool CanGrow(const PieceBag::Piece &piece) {
	// The pieces of the same ID are chosen first and handed to the second choice, so the two calls
	// cannot change places.
	auto same = PieceGrowth::Choose(*piece, PieceGrowth::SameID, {});
	return PieceGrowth::CanGrow(*piece, same, PieceGrowth::Choose(*piece, PieceGrowth::AnyID, same));
}

bool CanGetStar(const ForeverEquipInfo &piece) {
	// A need of zero has to be refused here: a sum of zero would meet it, and the loop in Improve
	// would go on tapping for a star.
	int need = PieceGrowth::Need(piece, PieceGrowth::SameStar);
	return piece.AddStar < PieceValues::MostStars && need > 0 &&
	       PieceGrowth::Sum(PieceGrowth::Offered(piece, PieceGrowth::SameStar, {})) >= need;
}

/// The place of a worn piece that can become better; -1 for none.
int PlaceToImprove() {
	for (int place = 0; place < ForeverEquipment::Places; place++)
		if (auto piece = ForeverEquipment::Worn(place); piece && (CanGrow(piece) || CanGetStar(*piece))) return place;
	return -1;
}

// Flattens the groups into one list in the order shown, so that PutOn can count through it with a
// single index.
std::vector<NodeRef> ListedPieces() {
	std::vector<NodeRef> pieces;
	for (const NodeRef &group : See("ForeverEquipListPanel/Scroll View/Viewport/Content")->Children())
		for (const NodeRef &piece : group->At("List")->Children()) pieces.push_back(piece);
	return pieces;
}

/// Looks through his pieces until one of a new kind is on.
void PutOn(int place) {
	// Each round opens the list afresh and takes the next piece: the first round index 0, the
	// second index 1. When the index reaches the size, all have been tried; an empty list ends it
	// in the first round.
	for (size_t tries = 0;; tries++) {
		Tap(Format("ForeverEquipMainPanel/Left/List/{0}", place));
		auto pieces = ListedPieces();
		if (tries >= pieces.size()) throw Interrupted("no piece of a new kind is to be seen");
		Tap(pieces[tries]->At("Icon"));
		Tap("ForeverEquipInfoPanel/Replace");
		// Without this hint the replacement has gone through, and the place is filled.
		if (!See("ForeverEquipInfoPanel/HintUI")) return;
		Tap("ForeverEquipInfoPanel/HintUI/False"); // he wears one of that kind
		StayOn("ForeverEquipMainPanel");
	}
}

void Improve(int place) {
	// Bounds one visit to the growing panel. LookAfterPieces calls Improve again as long as the
	// piece can still become better, so a long growth is merely split into visits.
	constexpr int StepsInARow = 10;
	Tap(Format("ForeverEquipMainPanel/Left/List/{0}", place));
	// Stars come before growth, and the piece is looked up again each time, since the last star
	// has changed both it and the bag.
	while (CanGetStar(*ForeverEquipment::Worn(place))) {
		Tap("ForeverEquipInfoPanel/AddStarBtn");
		Tap("ForeverEquipAddStarPanel/TrueBtn");
		Tap("ForeverEquipAddStarPanel/Ret");
	}
	// The button is tapped under the same condition that the loop below starts with, so its taps
	// find the growing panel open.
	if (CanGrow(ForeverEquipment::Worn(place))) Tap("ForeverEquipInfoPanel/LvUpBtn");
	for (int steps = 0; steps < StepsInARow && CanGrow(ForeverEquipment::Worn(place)); steps++) {
		Tap("ForeverEquipLvUpPanel/TrueBtn");
		if (See("SmallHintPanel")) Tap("SmallHintPanel/True"); // a grade uses up other pieces
	}
	StayOn("ForeverEquipMainPanel");
}

bool HasPiecesToDo() { return (FreePlace() >= 0 && HasNewPiece()) || PlaceToImprove() >= 0; }

// Fills the free places before improving anything. Both loops work the place out again on every
// round and end when it is -1 or, for the first, when the bag has no new kind left.
void LookAfterPieces(Player &player) {
	Tap(std::string(Functions) + "Foeverequip");
	// A tutorial may take the screen over, or the panel may not open; then the pieces are left
	// alone, and Play still counts the evening as spent.
	if (GuidePanel::Me || !See("ForeverEquipMainPanel")) return;
	while (FreePlace() >= 0 && HasNewPiece()) PutOn(FreePlace());
	while (PlaceToImprove() >= 0) Improve(PlaceToImprove());
	player.Note(Format("wears lasting gear worth {0}", Truncate(ForeverEquipment::GetAllEquipScoring())));
}

// Artifacts

void LookAfterArtifacts(Player &player) {
	// Keeps a dot that never goes out from holding him here for ever.
	constexpr int MostSteps = 20;
	Tap("MainPanel/RightDown/Artifact");
	for (int steps = 0; steps < MostSteps && TapDot("ArtifactPanel/Left"); steps++) {
		Tap("ArtifactPanel/Right/LvUp");
		// Stops before the confirming tap, so no shards are spent. The exception also skips the
		// note at the end.
		if (See("ArtifactPanel/LvUpUI/PropIcon")) throw EnoughForToday("a star of an artifact takes shards of others");
		Tap("ArtifactPanel/LvUpUI/True");
		if (See("ArtifactPanel/GetArtifactUI")) Tap("ArtifactPanel/GetArtifactUI/True");
	}
	player.Note(Format("has artifacts with {0} stars", ArtifactModule::GetArtifactStart()));
}

// Asks for the unlocking first, so the red point counts only once the show can be visited.
bool HasShowToDo() {
	return HomeFunction::IsUnlocked(HomeFunction::ArtifactShow) && ArtifactShowModule::IsShowRedPoint();
}

/// Opens the boxes that he can, and puts his artifacts in.
void VisitShow(Player &player) {
	Tap("HomeFunctionPanel/Image/ArtifactShow");
	// Goes page by page to the right. A page without the Right button is the last, and it is still
	// worked through before the loop ends; a tutorial ends it early.
	for (bool isLast = false; !GuidePanel::Me && !isLast;) {
		// The dots are read anew for every tap, as a tap may clear one. Four taps a page are the
		// limit, in case a dot stays.
		for (int taps = 0; taps < 4 && !Dotted("ArtifactShowPanel/Info").empty(); taps++) {
			Tap(Dotted("ArtifactShowPanel/Info")[0]->At("Icon"));
			for (const char *dialog : {"UnLockUI", "ArtifactPlayUI"})
				if (See(Format("ArtifactShowPanel/{0}", dialog))) Tap(Format("ArtifactShowPanel/{0}/TrueBtn", dialog));
		}
		isLast = !See("ArtifactShowPanel/Right");
		if (!isLast) Tap("ArtifactShowPanel/Right");
	}
	player.Note("has been to the show of his artifacts");
}

// Albums and talismans

void FillAlbums(Player &player) {
	const std::string albums = "DebrisCollectPanel/Content/1/Genechain";
	// The outer loop opens a dotted album, the inner one fills its dotted fields one by one. Both
	// end when no dot is found to tap.
	while (DebrisCollectModule::ModuleIsHaveProp(0) && TapDot(albums)) {
		while (TapDot("DebrisCollectChildPanel/Left/Grid")) {
			NodeRef fragments = See("DebrisCollectPropListPanel/Scroll View/Viewport/Content");
			Tap(fragments->Children()[0]->At("Image"));
			Tap("DebrisCollectPropListPanel/TrueBtn");
			player.Note("puts a fragment into an album");
		}
		// Back to the overview of albums, where the next TapDot looks and where WearTalismans
		// expects to start.
		Tap("DebrisCollectChildPanel/Ret");
	}
}

// Makes talismans before filling the slots, so that new ones can be worn in the same visit.
void WearTalismans(Player &player) {
	const std::string page = "DebrisCollectPanel/Content/2/";
	Tap("DebrisCollectPanel/Tag/2");
	while (TalismanModule::IsShowRedPoint()) {
		Tap(Dotted(page + "Left")[0]->At("Talisman"));
		Tap(page + "Info/Button");
		Tap(page + "Info/Ret");
		player.Note("makes a talisman");
	}
	for (int slot = 1; slot <= Talismans::Slots; slot++) {
		// Slots count from 1. The unworn ones are asked for at each slot, since the last one put
		// on has left that list: with one unworn and slots 2 and 3 empty, slot 2 gets it and slot
		// 3 is passed over.
		if (Talismans::In(slot) || Talismans::Unworn().empty()) continue;
		Tap(Format("{0}Right/Down/Button_{1}", page, slot));
		Tap(Format("{0}Select/Scroll View/Viewport/Content/{1}/Talisman", page, Talismans::Unworn()[0]));
	}
}

bool HasCollectionsToDo() { return DebrisCollectModule::ModuleIsHaveProp(0) || TalismanModule::IsShowRedPoint(); }

} // namespace

bool Gear::IsOffered() {
	return HasPiecesToDo() || ArtifactModule::IsShowMainPanlRedPoint() || HasCollectionsToDo() || HasShowToDo();
}

bool Gear::Play(Player &player) {
	if (ArtifactModule::IsShowMainPanlRedPoint()) return LookAfterArtifacts(player), true;
	if (HasShowToDo()) {
		// When GoTo answers true, this call ends with false and nothing at home has been tapped
		// yet.
		if (player.GoTo(MapIds::Home)) return false;
		return VisitShow(player), true;
	}
	// Pieces and collections are both reached through this panel, so it is opened before choosing
	// between them.
	Tap("MainPanel/RightDown/Hero");
	if (HasPiecesToDo()) return LookAfterPieces(player), true;
	Tap(std::string(Functions) + "DebrisCollect");
	FillAlbums(player);
	WearTalismans(player);
	return true;
}

/// Something that he wears, has put together or has found a place for.
bool Gear::IsGoalReached() {
	return ForeverEquipment::GetAllEquipScoring() > 0 || BackpackModule::GetPropNum(PropType::Artifact) > 0 ||
	       !DebrisCollectModule::Bonuses(0).empty();
}
