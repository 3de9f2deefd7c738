/*
 * Places the hidden things of a row on a picture, marks each one tapped and fills a row of slots
 * below as they are found. A tap, a hint and the replay of earlier hints all end in OnClickClues,
 * which alone moves the hunt to AllFound. Frame can move it to TimeOver instead. The finishing
 * action waits until OnClose, so either button that closes the panel can trigger it. Hinted clues
 * live in a list shared with the opener and outlast the panel.
 */
#include "game/world/riddles/collection/Puzzle_LookCluesPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/puzzle_find_it_out.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_LookCluesPanel)

void Puzzle_LookCluesPanel::Created() {
	OnClick("Hint", &Puzzle_LookCluesPanel::OnClickHint);
	OnClick("Ret", &Puzzle_LookCluesPanel::OnClose);
}

void Puzzle_LookCluesPanel::Init(int id, std::shared_ptr<Clues> hinted, std::function<void()> FinishCallback) {
	// Whoever keeps no list gets a private one, so the rest of the code need not ask whether it
	// exists.
	this->hinted = hinted ? std::move(hinted) : std::make_shared<Clues>();
	this->FinishCallback = std::move(FinishCallback);
	FindCluesIds.clear();
	StartTime = 0;
	result = Result::Running;
	puzzle_Find_It_Out = CSV::puzzle_find_it_out::Get(id);
	if (!puzzle_Find_It_Out) return OnClose();
	constexpr int GiveAHint = 7000; // a text
	SetText("Hint/Text", Word(GiveAHint));
	Find<Image>("Picture")->sprite = LoadSprite::GetLookCluesBG(puzzle_Find_It_Out->background_pic_id());
	for (const char *list : {"Picture/Clues", "Found"}) Util::RemoveChildren(At(list));
	for (int i = 0; i < puzzle_Find_It_Out->foundout_pic_id().size(); i++) AddClue(i);
	// Runs after all clues and slots exist, as OnClickClues marks both. Going through the row
	// passes over noted clues that it does not contain.
	for (int clue : puzzle_Find_It_Out->foundout_pic_id())
		if (Util::ArrayContain(*this->hinted, clue)) OnClickClues(clue);
}

void Puzzle_LookCluesPanel::AddClue(int index) {
	const auto &row = *puzzle_Find_It_Out;
	int id = row.foundout_pic_id()[index];
	NodeRef clue = Util::CloneObj(At("Clue"), At("Picture/Clues"));
	// The id as name is what lets OnClickClues and ShowHint find the clue by path.
	clue->name = AsText(id);
	clue->SetLocalPos({float(row.x_coordinate()[index]), float(row.y_coordinate()[index])});
	auto picture = clue->Find<Image>("");
	picture->sprite = LoadSprite::GetLookCluesClues(id);
	picture->NativeSize();
	clue->Find<Button>("")->click.Add([this, id] { OnClickClues(id); });
	Util::CloneObj(At("Slot"), At("Found"))->Find<Image>("Icon")->sprite = LoadSprite::GetLookCluesClick(0);
}

void Puzzle_LookCluesPanel::OnClickClues(int id) {
	// Drops second taps, which would fill another slot, and taps after the end.
	if (result != Result::Running || Util::ArrayContain(FindCluesIds, id)) return;
	At(Format("Picture/Clues/{0}/Mark", id))->Show(true);
	// Slots fill in the order of finding, not of the row: the third find goes to child 2. The size
	// must be read before the id is added.
	At("Found")->Child(int(FindCluesIds.size()))->Find<Image>("Icon")->sprite = LoadSprite::GetLookCluesClick(id);
	FindCluesIds.push_back(id);
	if (std::ssize(FindCluesIds) < puzzle_Find_It_Out->foundout_pic_id().size()) return;
	result = Result::AllFound;
	SetText("Hint/Text", Word(Words::Finished));
}

void Puzzle_LookCluesPanel::Frame() {
	if (!puzzle_Find_It_Out) return;
	// Zero means not begun, so the time starts with the first frame after Init.
	if (StartTime == 0) StartTime = Clock::Game();
	int limit = puzzle_Find_It_Out->count_down();
	// A limit of 0 or less means none. With 30, the hunt ends in the first frame after more than
	// 30 have passed.
	if (result == Result::Running && limit > 0 && Clock::Game() - StartTime > limit) result = Result::TimeOver;
}

void Puzzle_LookCluesPanel::OnClickHint() {
	// Once the hunt is over the same button closes the panel.
	if (result != Result::Running) return OnClose();
	// The panel may be gone by the time the offer calls back.
	auto hint = [hunt = Ref(this)] {
		if (hunt) hunt->ShowHint();
	};
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return;
	offer->HoldTime(); // the limit does not run while the player thinks about it
	offer->Init(AdvertisementType::找不同提示, hint);
}

void Puzzle_LookCluesPanel::ShowHint() {
	for (int id : puzzle_Find_It_Out->foundout_pic_id()) {
		if (Util::ArrayContain(FindCluesIds, id)) continue;
		// Noted in the shared list, so that the next Init with it marks the clue again.
		hinted->push_back(id);
		TimeSchedule::KeepGains();
		OnClickClues(id);
		At("Pointer")->Show(true);
		return At("Pointer")->SetWorldPos(At(Format("Picture/Clues/{0}", id))->WorldPos());
	}
}

void Puzzle_LookCluesPanel::OnClose() {
	if (result == Result::AllFound) {
		// Emptied once solved; otherwise the next hunt with this list would begin with clues
		// found.
		hinted->clear();
		if (FinishCallback) FinishCallback();
	}
	LoadPanel::ClosePanel(node);
}

} // namespace Puzzle
