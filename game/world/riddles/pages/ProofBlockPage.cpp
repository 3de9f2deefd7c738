/*
 * Lets the player drag statements from cards into up to three slots, and counts the puzzle as
 * solved once the true ones are in. The slots are kept in the element's record as option indices,
 * with Empty for a free one. Drops, clicks on a slot and the hint change that list and then call
 * Redraw, which judges it, swaps the working half of the page for the finished one and tells the
 * host. Begin has to load the row and tidy the list first, because the other methods read both
 * without checks.
 */
#include "game/world/riddles/pages/ProofBlockPage.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/world/riddles/DragPiece.h"
#include "tables/puzzle_proof_block.h"

COMPONENT_NAME(ProofBlockPage)

void ProofBlockPage::Created() {
	constexpr int WatchAgain = 2580;
	PuzzlePage::Created();
	SetText("Finished/True/Text", Word(Words::Confirm));
	SetText("Working/Replay/Text", Word(WatchAgain));
	constexpr int GiveAHint = 7000; // a text
	SetText("Working/Help/Text", Word(GiveAHint));
	OnClick("Finished/True", [this] { host->Confirm("_疑点收集_"); });
	OnClick("Working/Replay", [this] { host->ReLoadStartPlot(); });
	OnClick("Working/Help", [] {
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::解迷证据块提示);
	});
	// The hint arrives here as an event once the aid is given, not from the click that opens the
	// offer. Other kinds of aid are passed over.
	Aids::given->Add(*this, [this](AdvertisementType help) {
		if (help == AdvertisementType::解迷证据块提示) Help();
	});
	for (int slot = 0; slot < MostSlots; slot++)
		OnClick(Format("Slots/{0}", slot), [this, slot] { OnClickBoxItem(slot); });
	for (int option = 0; option < MostOptions; option++)
		DragPiece::Bind(At(Format("Working/Options/{0}", option)),
		                [this, option](Vec2 place) { DragEndOptions(option, place); });
}

bool ProofBlockPage::Begin(int puzzleID) {
	row = CSV::puzzle_proof_block::Get(puzzleID);
	if (!row) return false;
	// The record may be new or may not fit the row, so it is brought to between 1 and 3 slots, and
	// indices that name no statement become Empty. With four statements a stored 5 is dropped,
	// which keeps later reads of button_desc() within bounds.
	Slots().resize(std::clamp(row->select_max(), 1, MostSlots), Empty);
	for (int &option : Slots())
		if (option < 0 || option >= row->button_desc().size()) option = Empty;
	SetText("Title", DescFormat::GetDesc(row->title_name()));
	SetText("Finished/Desc", DescFormat::GetDesc(row->right_desc()));
	Redraw();
	return true;
}

bool ProofBlockPage::IsRight(int option) const {
	return option != Empty && Util::ArrayContain(row->right_button_desc(), row->button_desc()[option]);
}

/// Slots beyond the number of true statements take any.
bool ProofBlockPage::OptionsIsTrue() const {
	// With two true statements and three slots, slots 0 and 1 must hold true ones, while slot 2
	// must merely be filled.
	for (int slot = 0; slot < std::ssize(Slots()); slot++)
		if (slot < row->right_button_desc().size() ? !IsRight(Slots()[slot]) : Slots()[slot] == Empty) return false;
	return true;
}

void ProofBlockPage::Redraw() {
	// The flag is only ever switched on here, so a puzzle once solved stays solved whatever the
	// slots hold later.
	bool isSolved = Progress().ProofBlockIsFinish |= OptionsIsTrue();
	InitUseOption();
	InitOptionsBtn();
	At("Working")->Show(!isSolved);
	At("Finished")->Show(isSolved);
	if (isSolved) host->Solved();
}

void ProofBlockPage::InitUseOption() {
	constexpr float Apart = 75;
	int count = int(Slots().size());
	bool isSolved = Progress().ProofBlockIsFinish;
	for (int slot = 0; slot < MostSlots; slot++) {
		NodeRef box = At(Format("Slots/{0}", slot));
		box->Show(slot < count);
		if (slot >= count) continue;
		int option = Slots()[slot];
		// Centres the column on 0: three slots stand at 75, 0 and -75, two at 37.5 and -37.5.
		box->SetLocalPos({0, float(count - 1) * Apart / 2 - float(slot) * Apart});
		box->Find<Image>("")->sprite = LoadSprite::GetPuzzleRes(isSolved ? "box_2" : "box_1");
		box->Find<Text>("Text")->text = option == Empty ? "" : DescFormat::GetDesc(row->button_desc()[option]);
		box->At("Arrow")->Show(isSolved && slot < count - 1);
	}
}

void ProofBlockPage::InitOptionsBtn() {
	for (int option = 0; option < MostOptions; option++) {
		NodeRef card = At(Format("Working/Options/{0}", option));
		// A card is hidden while its statement is in a slot, so none can be put in twice. Emptying
		// or overwriting the slot brings the card back.
		card->Show(option < row->button_desc().size() && !Util::ArrayContain(Slots(), option));
		if (card->Shown()) card->Find<Text>("Text")->text = DescFormat::GetDesc(row->button_desc()[option]);
	}
}

void ProofBlockPage::OnClickBoxItem(int index) {
	if (Progress().ProofBlockIsFinish) return;
	Slots()[index] = Empty;
	Redraw();
}

void ProofBlockPage::DragEndOptions(int option, Vec2 place) {
	constexpr Vec2 Reach{1.8f, 0.4f};
	for (int slot = 0; slot < std::ssize(Slots()); slot++) {
		if (!DragPiece::IsNear(place, At(Format("Slots/{0}", slot)), Reach)) continue;
		Slots()[slot] = option;
		// One drop fills one slot at most, the lowest in reach, and replaces what was there.
		break;
	}
	bool isWrong = !Util::ArrayContain(Slots(), Empty) && !OptionsIsTrue();
	Redraw();
	if (isWrong) TellMistake(row->error_plot());
}

void ProofBlockPage::Help() {
	constexpr int PerHelp = 2;
	for (int option = 0, placed = 0; option < row->button_desc().size() && placed < PerHelp; option++) {
		if (!IsRight(option) || Util::ArrayContain(Slots(), option)) continue;
		// IsRight is false for Empty as well as for a wrong statement, so the hint also pushes
		// wrong ones out. True ones already in place are skipped and do not count towards the two.
		auto free = std::ranges::find_if(Slots(), [this](int held) { return !IsRight(held); });
		if (free == Slots().end()) break;
		*free = option;
		placed++;
	}
	Redraw();
}
