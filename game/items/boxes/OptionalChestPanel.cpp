/*
 * Lets the player pick items from a row of optional_box_def and trades chests for them. Init loads
 * the row and builds a cell for each item; taps on cells change ClickIndexList, and the counter
 * changes InputNum through ShowNum. The confirm button checks both, asks once more, and only then
 * does OpenChests remove the chests and give the items. The picks are kept as places in the row's
 * parallel lists, so type, id and number are looked up with the same index everywhere.
 */
#include "game/items/boxes/OptionalChestPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/ItemTint.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/game_para.h"
#include "tables/optional_box_def.h"

#include <algorithm>

COMPONENT_NAME(OptionalChestPanel)

static constexpr const char *Contents = "Scroll View/Viewport/Content";

void OptionalChestPanel::Created() {
	SetText("TrueBtn/Text", Word(Words::Confirm));
	SetText("FalseBtn/Text", Word(Words::Cancel));
	SetText("ClickHint", Word(2245));
	OnClick("Ret", &OptionalChestPanel::OnClose);
	OnClick("FalseBtn", &OptionalChestPanel::OnClose);
	OnClick("TrueBtn", &OptionalChestPanel::OnClickTrueBtn);
	count = At("Center")->All<CountControl>().at(0);
	// ShowNum is the place where InputNum is set, so each change of the counter has to pass
	// through it.
	count->changed.Add([this](int num) { ShowNum(num); });
}

void OptionalChestPanel::Init(int propID) {
	ThisPropID = propID;
	optional_Box_Def = CSV::optional_box_def::Get(propID);
	// The methods below use the row without a check, so the panel closes before they can run.
	if (!optional_Box_Def) return OnClose();
	// Has to be empty before InitPropList, which writes the number of picks into the hint and sets
	// the state of the confirm button.
	ClickIndexList.clear();
	SelectLimit = GetOptionalLimit();
	InputMaxNum = BackpackModule::GetPropNum(PropType::ChoiceChest, propID);
	SetText("Title", DescFormat::GetDesc(optional_Box_Def->name()));
	InitPropList();
	count->SetRange(1, InputMaxNum);
	count->Set(1);
	// Sets InputNum and the caption directly, without relying on the counter to report the 1.
	ShowNum(1);
}

int OptionalChestPanel::GetOptionalLimit() const {
	// Rows of type 1 name the number of picks themselves, where 3.0 means three; other rows allow
	// one.
	return optional_Box_Def->type() == 1 ? Truncate(optional_Box_Def->type_para1()) : 1;
}

// The choice

void OptionalChestPanel::InitPropList() {
	InitHintString();
	DeleteNoUsePanel::DeleteChild(At(Contents), "");
	for (int i = 0; i < optional_Box_Def->items_type().size(); i++) {
		int type = optional_Box_Def->items_type()[i], id = optional_Box_Def->items_id()[i];
		NodeRef cell = PanelUtil::CloneObj(At("Item"), At(Contents));
		// The name is the item's place in the row's lists. Both gesture handlers read it back with
		// ToInt, so it must stay a plain number.
		cell->name = AsText(i);
		auto icon = cell->Find<Image>("Image");
		icon->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		icon->color = ItemTint(type, id);
		cell->Find<Text>("Num")->text = AsText(optional_Box_Def->items_num()[i]);
		cell->Find<Text>("Stars")->text = PieceNames::Grade(type, id);
		cell->At("Light")->Show(false);
		auto gestures = cell->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this](NodeRef pressed) { ClickPropItem(pressed); });
		gestures->LongClickOBJEvent.Add([this](NodeRef pressed) { LongClickPropItem(pressed); });
	}
}

void OptionalChestPanel::InitHintString() {
	SetText("Hint", DescFormat::GetDesc(optional_Box_Def->select_desc()) +
	                    InRed(Punctuation::Bracketed(Format("{0}/{1}", int(ClickIndexList.size()), SelectLimit))));
	ShowAsReady(At("TrueBtn"), IsComplete());
}

void OptionalChestPanel::ClickPropItem(const NodeRef &cell) {
	int index = ToInt(cell->name);
	bool isChosen = Util::ArrayContain(ClickIndexList, index);
	// At the limit a further pick is refused and does not replace an older one. With a limit of 1
	// the player first has to tap the chosen item again, which removes it.
	if (!isChosen && int(ClickIndexList.size()) >= SelectLimit) return Toast(2186);
	if (isChosen)
		std::erase(ClickIndexList, index);
	else
		ClickIndexList.push_back(index);
	cell->At("Light")->Show(!isChosen);
	InitHintString();
}

void OptionalChestPanel::LongClickPropItem(const NodeRef &cell) const {
	int i = ToInt(cell->name), type = optional_Box_Def->items_type()[i], id = optional_Box_Def->items_id()[i];
	PropModule::ShowPropInfo(type, id, optional_Box_Def->items_num()[i]);
}

// How many chests

void OptionalChestPanel::ShowNum(int num) {
	InputNum = num;
	// Counted afresh, while InputMaxNum keeps the number from when the panel was filled.
	int owned = BackpackModule::GetPropNum(PropType::ChoiceChest, ThisPropID);
	SetText("Center/PropNum", Word(Words::Count) + Word(Words::Colon) + Format("{0}/{1}", InputNum, owned));
}

// Opening

static void Tell(int text) {
	if (auto panel = Open<SmallHintPanel>()) panel->Init(Word(Words::Note), Word(text), {});
}

bool OptionalChestPanel::CheckDropNum() const {
	constexpr int MostAtOnce = 20'000'000, MostOwned = 500'000'000;
	auto *grant = CSV::game_para::Get(17); // a larger one would not be added
	// The smaller bound wins: a para of 1,000,000 allows that many of an item at once, one of
	// 50,000,000 still only 20,000,000.
	double most = grant ? std::min<double>(MostAtOnce, grant->para()) : MostAtOnce;
	for (int i : ClickIndexList) {
		// Multiplied in 64 bits, since 1,000 items from 3,000,000 chests are 3,000,000,000, more
		// than an int holds.
		int64_t amount = int64_t(optional_Box_Def->items_num()[i]) * InputNum;
		int owned = BackpackModule::GetPropNum(optional_Box_Def->items_type()[i], optional_Box_Def->items_id()[i]);
		if (double(amount) <= most && amount + owned <= MostOwned) continue;
		// Two different refusals: too many at once, or too many in the end. With 490,000,000
		// owned, 15,000,000 more may pass the first bound but would make 505,000,000, which is
		// over the second.
		Tell(double(amount) > most ? 3241 : 3242);
		return false;
	}
	return true;
}

// The checks run from the choice to the number of chests to the amounts, and the first that fails
// ends it. Nothing is taken here; that waits for the answer to the question.
void OptionalChestPanel::OnClickTrueBtn() {
	if (!IsComplete()) return Toast(2197);
	if (InputNum < 1) return;
	if (InputMaxNum < InputNum) return Toast(Words::NotEnough);
	if (!CheckDropNum()) return;

	auto marked = [](const std::string &name, int num) { return InRed(name + "*" + AsText(num)); };
	std::string question = Format(Word(372), marked(DescFormat::GetDesc(optional_Box_Def->name()), InputNum)) + "\n" +
	                       Format(Word(Words::YouGet), "");
	// CheckDropNum has already held each of these products to 20,000,000 at most, so they fit an
	// int.
	for (int i : ClickIndexList)
		question += marked(PieceNames::OfItem(optional_Box_Def->items_type()[i], optional_Box_Def->items_id()[i]),
		                   optional_Box_Def->items_num()[i] * InputNum) +
		            "\n";
	auto panel = Open<SmallHintPanel>();
	if (!panel) return;
	// The answer comes later, when this panel may be gone; the reference is tested so that a late
	// one does nothing.
	panel->Init(Word(Words::Note), question, [self = Ref(this)] {
		if (self) self->OpenChests();
	});
}

void OptionalChestPanel::OpenChests() {
	// Some may have gone while the player was asked.
	int chests = std::min(InputNum, BackpackModule::GetPropNum(PropType::ChoiceChest, ThisPropID));
	// The chests go before the items come, and the amounts below follow the number really taken.
	// If 5 were asked for and 3 are left, an item that comes 2 to a chest is given 6 times.
	BackpackModule::DeleteProp(PropType::ChoiceChest, ThisPropID, chests);
	for (int i : ClickIndexList) {
		// With no chest left nothing is given, but the panel still closes.
		if (chests < 1) break;
		int type = optional_Box_Def->items_type()[i], id = optional_Box_Def->items_id()[i];
		int amount = optional_Box_Def->items_num()[i] * chests;
		DropModule::AddDropProp(type, id, amount, DropPropWay::游戏内直接掉落);
		DropModule::ShowHint(type, id, amount);
	}
	OnClose();
	// The sheet may lie open behind this panel and is drawn again now that the backpack has
	// changed.
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->ResetInfo();
}
