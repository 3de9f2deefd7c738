/*
 * Shows the bag in groups by stars, grade or elements, and in All mode the worn pieces above them.
 * Init stores the purpose and the place, then InitEquipList rebuilds the rows; it runs again after
 * a new sorting or when ForeverEquipment reports a change. Groups does the sorting and
 * GetTitleName turns its keys back into titles, so the two must agree on what a key means. A tap
 * on a piece opens the info panel in the mode that suits the purpose and whether the piece is
 * worn.
 */
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/recycling/ForeverEquipRecyclingPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/WayOut.h"
#include "tables/forever_equipment_def.h"

#include <algorithm>
#include <map>
#include <tuple>

COMPONENT_NAME(ForeverEquipListPanel)
SCREEN(ForeverEquipListPanel, .taps = Screen::Guided)

static constexpr const char *Pieces = "Scroll View/Viewport/Content";

void ForeverEquipListPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] { OnClickTrueBtn(); });
	OnClick("SortType", [this] { ShowSortList(!At("SortList")->Shown()); });
	for (int sorting = ByQuality; sorting <= ByElements; sorting++)
		OnClick("SortList/" + AsText(sorting), [this, sorting] { OnClickSortItem(Sorting(sorting)); });
	node->Add<OpenPart>()->close = [this] {
		// Read before the list is folded, so the caller learns whether there was anything to
		// close.
		bool isOpen = At("SortList")->Shown();
		ShowSortList(false);
		return isOpen;
	};
	ShowSortList(false);
	ForeverEquipment::changed->Add(*this, [this] { InitEquipList(); });
}

void ForeverEquipListPanel::Init(int index, Use IntoType) {
	enum { Recycle = 1855, AllPieces = 1958, LookThrough = 1960, TapAPiece = 1968 };
	// Used just when a place is to be filled. For All the main panel passes -1, and OnClickPiece
	// does not hand it on.
	EquipIndex = index;
	FunctionType = IntoType;
	SetText("Title", Word(FunctionType == All ? AllPieces : Words::Bag));
	SetText("TrueBtn/Text", Word(FunctionType == All ? Recycle : Words::Confirm));
	SetText("Hint", Word(FunctionType == All ? LookThrough : TapAPiece));
	InitEquipList();
}

// The groups

/// Elements 2 and 4 make 2002040: how many, and then a digit for each that the piece has.
static int ElementsOf(int ID) {
	// The count stands in front of the digits, so in descending order pieces with more elements
	// come first: 2002040 precedes 1000005. The factor leaves room for six digits, one per
	// element. An ID without a row gets 0 and ends up last.
	auto *row = CSV::forever_equipment_def::Find(ID);
	if (!row) return 0;
	int digits = 0, count = 0;
	for (int element = 1; element <= Bonds::Elements; element++)
		digits = digits * 10 + (std::ranges::count(row->element_ids(), element) ? element : 0);
	for (int element : row->element_ids()) count += element != 0;
	return digits + count * 1'000'000;
}

std::vector<ForeverEquipListPanel::Group> ForeverEquipListPanel::Groups(Sorting SortID) {
	auto &bag = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag;
	// Works on the bag itself and not on a copy: stacks that have run down to 0 leave it for good
	// whenever groups are built.
	std::erase_if(bag, [](auto &piece) { return piece->Num < 1; });
	// The map's order is the order on screen, highest key first.
	std::map<int, std::vector<PieceBag::Piece>, std::greater<>> byKey;
	for (auto &piece : bag) {
		int key = SortID == ByQuality ? piece->AddStar : SortID == ByGrade ? piece->Advance : ElementsOf(piece->ID);
		byKey[key].push_back(piece);
	}
	std::vector<Group> groups;
	for (auto &[key, pieces] : byKey) {
		// Best first, with ties left in bag order. Within a quality the grade decides before the
		// level, so grade 2 at level 5 precedes grade 1 at level 30. In the other sortings the
		// level decides and then the stars.
		std::ranges::stable_sort(pieces, std::greater(), [SortID](const PieceBag::Piece &piece) {
			return std::tuple(SortID == ByQuality ? piece->Advance : piece->Lv,
			                  SortID == ByQuality ? piece->Lv : piece->AddStar);
		});
		groups.push_back({key, std::move(pieces)});
	}
	return groups;
}

std::string ForeverEquipListPanel::GetTitleName(Sorting SortID, int key) {
	constexpr int Grade = 1913;
	if (SortID == ByQuality) return ForeverEquipment::GetQualityName(key);
	if (SortID == ByGrade) return Format(Word(Grade), key);
	std::vector<std::string> names;
	// Digits come off from the right, so each name goes in at the front to restore ascending
	// order. 2002040 leaves 2040, which yields 0, 4, 0, 2 and thus the names of 2 and 4. A key of
	// 0 gives an empty title.
	for (int digits = key % 1'000'000; digits > 0; digits /= 10)
		if (int element = digits % 10) names.insert(names.begin(), ForeverEquipment::GetElementName(element));
	return Join(names, Punctuation::Also());
}

void ForeverEquipListPanel::InitEquipList() {
	enum { None = 1860, FirstSorting = 1914, WornPieces = 1959 };
	SetText("SortType/Text", Word(FirstSorting + int(SortID)));
	Util::RemoveChildren(At(Pieces));
	if (FunctionType == All) {
		std::vector<PieceBag::Piece> worn;
		for (auto &[place, piece] : GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic) worn.push_back(piece);
		std::ranges::stable_sort(worn, std::greater(),
		                         [](auto &piece) { return std::tuple(piece->AddStar, piece->Lv); });
		if (!worn.empty()) ShowGroup("Title_Equiped", Word(WornPieces), worn);
	}
	for (const Group &group : Groups(SortID))
		ShowGroup("Title_" + AsText(group.key), GetTitleName(SortID, group.key), group.pieces);
	// Counts the groups just added, worn ones included, so the notice appears when there is no
	// piece at all to show.
	SetText("Null", At(Pieces)->Count() ? "" : Word(None));
}

void ForeverEquipListPanel::ShowGroup(const std::string &name, const std::string &title,
                                      const std::vector<PieceBag::Piece> &pieces) {
	NodeRef group = Util::CloneObj(At("TitleItem"), At(Pieces));
	group->name = name;
	group->Find<Text>("Title/Text")->text = title;
	for (auto &piece : pieces) {
		NodeRef item = Util::CloneObj(At("Item"), group->At("List"));
		item->Find<Image>("Icon")->sprite = PieceViews::IconOf(piece->ID, piece->AddStar);
		item->Find<Text>("Num")->text = Word(Words::Times) + AsText(piece->Num);
		item->Find<Text>("Lv")->text = PieceViews::LevelOf(piece->Advance, piece->Lv);
		// The handler keeps its own copy of the handle, because the vectors it came from are gone
		// once the list is built.
		item->Find<Button>("Icon")->click.Set([this, piece] { OnClickPiece(piece); });
	}
}

// Taps

void ForeverEquipListPanel::OnClickPiece(const PieceBag::Piece &piece) {
	auto info = Open<ForeverEquipInfoPanel>();
	if (!info) return;
	// A worn piece is opened by its place, whatever this list was opened for, so that the info
	// panel offers to take it off.
	if (piece->IsUse)
		info->InitRaicEquip(ForeverEquipment::GetSameIDEquipRaic(piece->ID));
	else if (FunctionType == All)
		info->InitAllBagEquip(piece);
	else
		info->InitBagEquip(piece, EquipIndex);
}

void ForeverEquipListPanel::OnClickTrueBtn() {
	// For a place this button merely closes the list; putting on happens in the info panel.
	if (FunctionType == All) Open<ForeverEquipRecyclingPanel>();
	LoadPanel::ClosePanel(node);
}

void ForeverEquipListPanel::ShowSortList(bool isOpen) {
	constexpr int FirstSorting = 1914;
	At("SortList")->Show(isOpen);
	At("SortType/Down")->Show(!isOpen);
	At("SortType/Up")->Show(isOpen);
	// Words and sortings run in parallel: ByQuality is 1914, ByGrade 1915 and ByElements 1916. The
	// same sum names the current one on the SortType button.
	for (int sorting = ByQuality; sorting <= ByElements; sorting++) {
		NodeRef entry = At("SortList/" + AsText(sorting));
		entry->Find<Text>("Text")->text = Word(FirstSorting + sorting);
		entry->At("Image")->Show(sorting == SortID);
	}
}

void ForeverEquipListPanel::OnClickSortItem(Sorting next) {
	SortID = next;
	InitEquipList();
	ShowSortList(false);
	Find<Scroll>("Scroll View")->SetPosition({0, 1});
}

Vec3 ForeverEquipListPanel::GetGuidePosition(int GuideID) const {
	if (GuideID == 413) return PositionOf(node->Child("TrueBtn"));
	// Step 402 points at the icon of the first piece in the first group. With an empty list, or at
	// other steps, the node stays empty.
	NodeRef group = GuideID == 402 ? node->Child(Pieces)->Child(0) : NodeRef();
	return PositionOf(group && group->At("List")->Count() ? group->At("List")->Child(0)->Child("Icon") : NodeRef());
}
