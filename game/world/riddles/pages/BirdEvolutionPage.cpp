/*
 * Lets the player drag found shards onto numbered places and reports the riddle as solved once
 * each place holds the shard of its own number. The saved list behind Places() is the only state:
 * clicks and drops write to it and then call Redraw, which draws the whole board from it and looks
 * for the end. Numbers start at 1 and the list at 0, so place 1 is entry 0.
 */
#include "game/world/riddles/pages/BirdEvolutionPage.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/world/riddles/DragPiece.h"

COMPONENT_NAME(BirdEvolutionPage)

namespace {

enum : int { HowToPlay = 2688, WrongPlace = 2691 };
constexpr int Shards = 13, ItemBeforeFirst = 21;

// Shard 1 is item 22 and shard 13 is item 34. It counts as found while the backpack holds it, and
// also when the collection has it in use.
bool IsFound(int shard) {
	constexpr int Collection = 1;
	int item = ItemBeforeFirst + shard;
	return BackpackModule::GetPropNum(PropType::Riddle, item) > 0 ||
	       DebrisCollectModule::PropIsUse(Collection, PropType::Riddle, item);
}

std::string PlacePath(int number) { return Format("Places/{0}", number); }
std::string ShardPath(int number) { return Format("Shards/Viewport/Content/{0}", number); }

} // namespace

void BirdEvolutionPage::Created() {
	PuzzlePage::Created();
	OnClick("Help", [] {
		if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(Words::Note), Word(HowToPlay));
	});
	for (int number = 1; number <= Shards; number++) {
		Util::CloneObj(At("Place"), At("Places"))->name = AsText(number);
		Util::CloneObj(At("Shard"), At("Shards/Viewport/Content"))->name = AsText(number);
		OnClick(ShardPath(number), [this, number] { ClickShard(number); });
		OnClick(PlacePath(number), [this, number] {
			// Emptying the entry is enough to give the shard back, since ShowShard shows each
			// shard that is in no place.
			Places()[number - 1] = 0;
			Redraw();
		});
	}
}

bool BirdEvolutionPage::Begin(int) {
	if (!std::exchange(PlayerData::Me->eventHappenTimes->IntoBirdEvolution, true))
		TalkingDataMoudle::GameEventMonitorNullPara("进入雀鸟拼图界面");
	DebrisCollectModule::ReissueProp();
	// A list shorter than the board is dropped as a whole, not filled up. After the resize new
	// entries are 0, which means an empty place, and numbers that belong to no shard become 0 too.
	if (Places().size() < Shards) Places().clear();
	Places().resize(Shards);
	for (int &shard : Places())
		if (shard < 0 || shard > Shards) shard = 0;
	Redraw();
	return true;
}

bool BirdEvolutionPage::BirdEvolutionIsFinish() const {
	for (int number = 1; number <= Shards; number++)
		if (Places()[number - 1] != number) return false;
	return true;
}

void BirdEvolutionPage::Redraw() {
	for (int number = 1; number <= Shards; number++) {
		ShowPlace(number);
		ShowShard(number);
	}
	// Last of all: the chain may move on at once, and then the record is the next unit's.
	if (BirdEvolutionIsFinish()) host->Solved();
}

void BirdEvolutionPage::ShowPlace(int number) {
	int shard = Places()[number - 1];
	NodeRef place = At(PlacePath(number));
	place->Find<Image>("")->sprite =
	    LoadSprite::GetPuzzleRes(shard ? Format("BirdEvolution/{0}", shard) : "BirdEvolution/Place");
	place->Find<Text>("Text")->text = shard ? "" : AsText(number);
}

void BirdEvolutionPage::ShowShard(int number) {
	NodeRef shard = At(ShardPath(number));
	shard->Show(!Util::ArrayContain(Places(), number));
	shard->Find<Image>("")->sprite =
	    LoadSprite::GetPuzzleRes(Format(IsFound(number) ? "BirdEvolution/{0}" : "BirdEvolution/{0}_2", number));
	// Redraw comes here again and again, so the old handler goes first and only a found shard gets
	// a new one.
	DragPiece::Bind(shard, {});
	if (IsFound(number)) DragPiece::Bind(shard, [this, number](Vec2 point) { DragEndShard(number, point); });
}

void BirdEvolutionPage::ClickShard(int number) {
	if (!IsFound(number)) PropInfoPanel::ShowOwned({PropType::Riddle, ItemBeforeFirst + number, 1});
}

void BirdEvolutionPage::DragEndShard(int number, Vec2 point) {
	constexpr Vec2 Reach{0.5f, 0.5f};
	// The first place within reach takes the shard, even a wrong or a filled one; a shard pushed
	// out this way turns up in the list again. A drop near no place changes nothing.
	for (int place = 1; place <= Shards; place++) {
		if (!DragPiece::IsNear(point, At(PlacePath(place)), Reach)) continue;
		Places()[place - 1] = number;
		if (place != number) Toast(WrongPlace);
		return Redraw();
	}
}
