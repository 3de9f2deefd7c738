/*
 * Runs the item pop-up around one subject, `shown`, from which the head, the body, the buttons and
 * the dialogs for a number are all drawn. The Init functions build a subject and end in Show,
 * which stores it before anything is drawn, so the helpers read the new one. Selling, using and
 * storing are not done here: the subject brings functions for them, which are called with the
 * chosen number. Such a call may replace `shown`, so the function is copied out first. Once a
 * frame the number owned is compared with the one shown, and three fields remember a single step
 * back.
 */
#include "game/items/info/PropInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/ItemProtection.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/AttribRows.h"
#include "game/items/info/CountDialog.h"
#include "game/items/info/PropInfoMain.h"
#include "game/items/info/PropInfoTop.h"
#include "game/items/rewards/ItemTint.h"
#include "game/items/using/HeartFood.h"
#include "game/items/using/PropUsing.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/modes/handymen/HandymanEquipInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/BagEquipListPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/equipment_def.h"
#include "tables/food_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/item_type_def.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>
#include <ranges>

COMPONENT_NAME(PropInfoPanel)
SCREEN(PropInfoPanel, .parts = {{"Sell", Screen::Guided}, {"PutInWarehouse", Screen::Guided}}, .stays = true,
       .places = {{"DeadPanel", "GameHintPanel"},
                  {"HomeInvasionHintPanel", "GameHintPanel"},
                  {"StartGameRewardPanel", "StartGameRewardPanel"}})

void PropInfoPanel::Created() {
	// Both dialogs have to be found before the first Show, which closes them without asking
	// whether they exist.
	SellUI = Find<CountDialog>("SellUI");
	LotSizeUseUI = Find<CountDialog>("LotSizeUseUI");
	OnClick("Ret", &PropInfoPanel::OnClickRet);
	OnClick("Sell", &PropInfoPanel::OnClickSell);
	OnClick("Use", &PropInfoPanel::OnClickUse);
	OnClick("PutInWarehouse", &PropInfoPanel::OnClickPutInWarehouse);
	OnClick("HelpBtn", &PropInfoPanel::OnClickHelpBtn);
	OnClick("HelpHintUI/True", &PropInfoPanel::OnCloseHintUI);
	// "Main/4" is the pet layout, numbered by the Form enum in PropInfoMain::Show. A change there
	// has to be repeated in this path.
	OnClick("Main/4/Scroll View/Viewport/Content/Home/-1/Image", &PropInfoPanel::OnClickLookAIBtn);
	OnClick("AIHintUI/True", &PropInfoPanel::OnCloseAIHintUI);
	SetText("PutInWarehouse/Text", Word(3048));
	UpdateChains::dateChanged->Add(*this, [this] { SetBtn(); }); // of some food he may have more again
}

void PropInfoPanel::FirstFrame() {
	// Takes over the order of the start reward screen while that one exists, so that both lie on
	// the same level.
	if (StartGameRewardPanel::Me) node->SetOrder(StartGameRewardPanel::Me->node->Order());
}

void PropInfoPanel::Frame() {
	// No function for taps is needed, since a festival item doesn't take the layout of a game
	// pass.
	if (shown.type == PropType::FestivalItem) PropInfoMain::Show(node, shown, {}); // its time runs out
	// Subjects without this function keep the number they were opened with.
	if (shown.left) FollowCount();
}

void PropInfoPanel::FollowCount() {
	int count = shown.left();
	// This runs every frame. Without the early return the dialogs below would be closed again as
	// soon as they open.
	if (count == shown.num) return;
	if (count < 1) return LoadPanel::ClosePanel(node);
	// Has to be stored before the redraw, because the head and the buttons read it. If 5 were
	// shown and 4 are left, the pop-up changes to 4; at 0 it has already closed.
	shown.num = count;
	PropInfoTop::Show(node, shown);
	SetBtn();
	SellUI->Close(); // they ask about another number
	LotSizeUseUI->Close();
}

// What is shown

/// Forever equipment is given by rows of one table and counted by those of another.
static void FindForeverEquip(PropSubject &subject, bool takeStar) {
	// An id that the first table knows is left alone. One from the table of drops is replaced by
	// the id it names, and the star is taken along if asked for. An id in neither is logged and
	// the subject stays unchanged.
	if (subject.type != PropType::ForeverEquipment || CSV::forever_equipment_def::Find(subject.id)) return;
	auto *drop = CSV::forever_equipment_drop_def::Find(subject.id);
	if (!drop) return Log::Error("永久装备ID不存在");
	subject.id = drop->name_id();
	if (takeStar) subject.star = drop->initial_star();
}

void PropInfoPanel::Init(PropSubject next) {
	if (next.type == PropType::GrownPet) {
		auto *grown = CSV::pet_add_attribute::Get(next.id);
		// For an unknown id the pop-up goes on showing what it had.
		if (!grown) return;
		// Colour and pet are both asked for with the id of the grown pet, so they have to be taken
		// before type and id are overwritten below. From then on it is treated as an ordinary pet.
		next.iconColor = ItemTint(next.type, next.id);
		next.pet = PetData::CreatAddAttributePet(next.id); // as strong as the one that comes
		next.type = PropType::Pet;
		next.id = grown->pet_id();
	}
	FindForeverEquip(next, true);
	Show(std::move(next));
}

void PropInfoPanel::Init(const std::shared_ptr<Pet> &pet) {
	// Starts from what is shown, so its functions for using and selling, its place and whether it
	// is in the bag carry over to the pet. The fields below are those that must not carry over;
	// without a store function the warehouse button disappears.
	PropSubject next = shown;
	next.type = PropType::Pet;
	next.id = pet->ID;
	next.num = 1;
	next.isHomePet = next.isAttribProp = false;
	next.iconColor = PetData::GetPetColor(pet->awakenLv);
	next.pet = pet;
	next.monster = nullptr;
	next.store = {};
	Show(std::move(next));
}

void PropInfoPanel::InitHomePet(const std::shared_ptr<Pet> &pet) {
	// Has to come before Init, which copies `shown`: the buttons drawn there must already take the
	// pet as not in the bag.
	shown.inBag = false;
	Init(pet);
	// Has to come after Init, which sets it to false. The head was drawn with that value, so it is
	// drawn once more.
	shown.isHomePet = true;
	PropInfoTop::Show(node, shown);
}

void PropInfoPanel::InitForeverEquip(int type, int ID, int StarNum, int Num) {
	PropSubject next{.type = type, .id = ID, .num = Num, .star = StarNum};
	// The caller has given the star, so the one from the table of drops must not replace it.
	FindForeverEquip(next, false);
	Show(std::move(next));
}

void PropInfoPanel::InitAttribProp(int type, int ID, int Num, PropDealDelegate UseCallBack) {
	// This flag makes the Use button work even for a thing that IsUsable turns down, such as one
	// that is not in the bag. The tap then reaches the given function through UseProp.
	PropSubject next{.type = type, .id = ID, .num = Num, .isAttribProp = true};
	next.use = std::move(UseCallBack);
	Show(std::move(next));
}

void PropInfoPanel::InitMonster(const std::shared_ptr<MonsterInfo> &monster) {
	// Type and id keep their defaults. SetBtn, OnClickUse and the body test for the monster first,
	// so they don't matter.
	PropSubject next;
	next.monster = monster;
	Show(std::move(next));
}

void PropInfoPanel::Show(PropSubject next) {
	shown = std::move(next);
	// Callers may give just the id. The pet layout shows nothing without a pet, so one is made
	// here.
	if (shown.type == PropType::Pet && !shown.pet) shown.pet = PetData::CreatPet(shown.id);
	PropInfoTop::Show(node, shown);
	PropInfoMain::Show(node, shown, [this](int type, int id, int num) { OnClickPropItem(type, id, num); });
	At("HelpBtn")->Show(shown.type == PropType::Pet);
	// The button is there exactly when the subject has a function to store it with.
	At("PutInWarehouse")->Show(bool(shown.store));
	SetBtn();
	// An open dialog asks about the former subject, whose type and limits it has captured.
	SellUI->Close();
	LotSizeUseUI->Close();
}

void PropInfoPanel::Show(int type, int ID, int Num) {
	if (GuidePanel::Me) return; // the tutorial would let nobody close it
	// This gear has a screen of its own, which needs the id but no number.
	if (type == PropType::HandymanEquipment) return HandymanEquipInfoPanel::Show(ID);
	if (auto panel = Open<PropInfoPanel>()) panel->Init({.type = type, .id = ID, .num = Num});
}

void PropInfoPanel::ShowOwned(const Cost &item) { Show(item.type, item.id, item.Owned()); }

void PropInfoPanel::OnClickPropItem(int pType, int pID, int pNum) {
	// Just type, id and number are kept, and for one step. The functions, the star and the place
	// are not, so GoBack can restore a simple subject such as a game pass, but not one that can be
	// used or sold.
	OldPropType = shown.type;
	OldPropID = shown.id;
	OldPropNum = shown.num;
	Init({.type = pType, .id = pID, .num = pNum});
}

void PropInfoPanel::GoBack() {
	// Type 0 means that there is nothing to return to.
	if (OldPropType == 0) return LoadPanel::ClosePanel(node);
	// Reading also clears, so the step can be taken once. From a pass to one of its things, the
	// first Ret shows the pass again and the second closes the pop-up.
	int type = std::exchange(OldPropType, 0);
	Init({.type = type, .id = std::exchange(OldPropID, 0), .num = std::exchange(OldPropNum, 0)});
}

Vec3 PropInfoPanel::GetGuidePosition(int) const { return GuidePanel::PositionOf(node->Child("Use")); }

// Buttons

/// What is thrown on an exploration map is neither worn nor used from a bag.
static bool IsUsable(const PropSubject &shown) {
	// A monster, a thing outside the bag, a worn one and a type without a row all end as null and
	// are not usable.
	auto *kind = shown.monster || !shown.inBag || shown.equipped ? nullptr : CSV::item_type_def::Find(shown.type);
	auto *equipment = shown.type == PropType::Equipment ? CSV::equipment_def::Find(shown.id) : nullptr;
	return kind && kind->is_use() != 0 && !(equipment && equipment->map_attack() != 0);
}

/// Of some food the hero eats only so much in a real day.
static bool IsEnoughForToday(int type, int id) {
	// Heart food has its own record of the day. For other things the question is whether even one
	// more may be used, so anything below 1 means enough.
	if (HeartFood::Is(type, id)) return HeartFood::WasEatenToday(id);
	return PropUsing::IsLimited(type, id) && PropUsing::GetUsePropMaxNum(type, id, 1) < 1;
}

// Draws both buttons anew from `shown`, after a new subject, another number or a new day. A
// monster has no kind, so it can be neither sold nor used.
void PropInfoPanel::SetBtn() {
	auto *kind = shown.monster ? nullptr : CSV::item_type_def::Find(shown.type);
	// On an expedition it is thrown away, whatever it is worth.
	bool canSell = shown.inBag && kind &&
	               (shown.place == OperationPlace::NewMap ? kind->is_sell() != 0
	                                                      : ItemProtection::IsForSale(shown.type, shown.id));
	bool isEquip = shown.type == PropType::Equipment;
	bool showSell = canSell || shown.equipped, showUse = true;
	// Two buttons stand at -103 and 103. Use alone goes to the middle, and so does Sell in the
	// case below where Use is hidden.
	float sellPlace = -103, usePlace = showSell ? 103 : 0;
	// At home this one is drunk from the list of the sick.
	if (shown.type == PropType::Medicine && shown.id == 100 &&
	    LoadPanel::PanelIsActive(2, {"HomePanel", "HomeFunctionPanel"})) {
		sellPlace = 0;
		showUse = false;
	}
	// The captions follow the branches of OnClickUse: 375 or 105 where it uses the thing, 2228
	// where it offers other gear for a worn piece, 106 where it goes back. A change to one has to
	// be made in the other.
	int useText = 106;
	if (IsUsable(shown))
		useText = isEquip ? 375 : 105;
	else if (shown.isAttribProp)
		useText = 105;
	else if (shown.equipped && isEquip)
		useText = 2228;

	NodeRef sell = At("Sell"), use = At("Use");
	sell->Show(showSell);
	use->Show(showUse);
	use->SetLocalPos({usePlace, use->LocalPos().y, 0});
	sell->SetLocalPos({sellPlace, use->LocalPos().y, 0});
	SetText("Sell/Text", Word(shown.equipped ? Words::TakeOff : shown.place == OperationPlace::NewMap ? 2541 : 104));
	SetText("Use/Text", Word(useText));
	bool isForUse = IsUsable(shown) || shown.isAttribProp;
	// A button that just goes back stays ready. One for using looks ready when there is at least
	// one and the day's limit is not reached; UseProp checks that limit again itself.
	ShowAsReady(use, !isForUse || (shown.num > 0 && !IsEnoughForToday(shown.type, shown.id)));
}

/// Before a game is entered no tutorial has a say.
static bool Accepts() { return ListenMouseClick::GetButtonIsCanClick() || StartGameRewardPanel::Me; }

void PropInfoPanel::OnClickSell() {
	if (!shown.equipped) return InitSellUI();
	// For worn gear the sell function takes it off, and the 0 stands in place of a number. It is
	// copied because the call may change `shown`.
	auto takeOff = shown.sell;
	if (takeOff) takeOff(0);
	LoadPanel::ClosePanel(node);
}

void PropInfoPanel::OnClickUse() {
	if (!Accepts()) return;
	// Nothing has been shown yet, so there is nothing to use or to go back from.
	if (shown.type < 1 && !shown.monster) return LoadPanel::ClosePanel(node);
	if (IsUsable(shown) || shown.isAttribProp) return UseProp();
	// Whatever is neither usable nor worn equipment treats this button like Ret.
	if (!shown.equipped || shown.type != PropType::Equipment) return GoBack();
	// Another piece for the same place.
	int place = PropModule::GetEquipType(shown.id);
	if (auto panel = Open<BagEquipListPanel>()) panel->Init(place, shown.place);
	LoadPanel::ClosePanel(node);
}

void PropInfoPanel::OnClickRet() {
	if (Accepts()) GoBack();
}

// Using

void PropInfoPanel::Use(int count) {
	// Without the copy, a call that replaces `shown` would destroy the very function that is
	// running.
	auto use = shown.use; // it may show something else here
	if (use) use(count);
}

// Decides how many are used and whether to ask first; Use then does it. Each case that returns
// early keeps the thing from the questions further down.
void PropInfoPanel::UseProp() {
	auto *food = shown.type == PropType::Food ? CSV::food_def::Find(shown.id) : nullptr;
	// Food with a daily limit that isn't reached skips the question about a running meal and may
	// still get the dialog for several.
	if (PropUsing::IsLimited(shown.type, shown.id)) {
		if (IsEnoughForToday(shown.type, shown.id)) return Toast(Format(Word(2495), PropUsing::LimitedUses));
	} else if (food && food->time() > 0) {
		// Food that works for a time is eaten singly. While the last one still works the player is
		// asked first, and both ways return before the dialog for several.
		if (Hero::MealLeft(shown.id) <= 0) return Use(1);
		if (auto panel = Open<SmallHintPanel>())
			panel->Init_2(Word(Words::Note), Word(3248), Word(Words::Confirm), Word(Words::Cancel), [self = Ref(this)] {
				// The answer comes from another screen, by when this pop-up may be gone; the
				// reference is then empty and nothing is used.
				if (self) self->Use(1);
			});
		return;
	}
	if (shown.type == PropType::Aid) return Use(1);
	// Beginning with 0: never several at once; else the further ones are exceptions.
	auto *kind = CSV::item_type_def::Find(shown.type);
	// With {1} any id of this type can be used several at a time. With {1, 205} the id 207 can,
	// while 205 cannot. An empty list means one at a time.
	bool several = false;
	if (kind && kind->batch_use().size() > 0 && kind->batch_use()[0] != 0) {
		several = true;
		if (kind->batch_use().size() > 1)
			for (int id : kind->batch_use()) several &= id != shown.id;
	}
	// With none left the dialog would have nothing to offer, so it goes on to Use, which tells the
	// player.
	if (several && shown.num > 0) return InitLotSizeUseUI();
	// Asks just when there is one, it could still be eaten today and the hero doesn't need it.
	bool isWasted = shown.num > 0 && HeartFood::Is(shown.type, shown.id) && !HeartFood::WasEatenToday(shown.id) &&
	                !HeartFood::IsNeeded(shown.id);
	if (!isWasted) return Use(1); // which says so when there is none
	constexpr int UseAllTheSame = 13260;
	if (auto panel = Open<SmallHintPanel>())
		panel->Init(Word(Words::Note), Word(UseAllTheSame), [self = Ref(this)] {
			if (self) self->Use(1);
		});
}

/// What food and medicine do: what they restore, and what food changes for good.
static std::string EffectsOf(int type, int id, int count) {
	constexpr int ForGood = 16760;
	std::string effects(Trim(PropModule::GetPropEffectDesc(type, id, count)));
	auto *food = type == PropType::Food ? CSV::food_def::Find(id) : nullptr;
	// Food that works for a time changes nothing for good, so its attributes are not listed as
	// lasting ones.
	if (!food || food->time() > 0) return effects;
	for (int i = 0; i < food->change_attribute_id().size(); i++) {
		int changed = food->change_attribute_id()[i];
		auto *attribute = CSV::role_attribute_def::Find(changed);
		// Ids and values are parallel columns, read by the same index. Three of a food that gives
		// 2 are announced as 6.
		float change = float(count) * float(food->change_attribute_value()[i]);
		if (!attribute) continue;
		effects += "  " + Format(Word(ForGood),
		                         DescFormat::GetDesc(attribute->attribute_name()) + AttributeGain(changed, change));
	}
	return effects;
}

void PropInfoPanel::InitLotSizeUseUI() {
	// The upper limit is set in two steps. If GetUsePropMaxNum gives 0 but the thing is of use,
	// max(0, 1) = 1 and one can still be chosen; if neither allows any, it stays 0.
	CountDialog::Question question{.title = Word(105), .owned = shown.num, .single = shown.num == 1};
	// Somebody who lacks less than one of it gives may still have that one.
	question.most = std::max(PropModule::GetUsePropMaxNum(shown.type, shown.id, shown.num),
	                         int(PropUsing::IsOfUse(shown.type, shown.id)));
	// Whether it is needed is fixed when the dialog opens. With a limit of 0 the text says so for
	// any number.
	question.describe = [type = shown.type, id = shown.id, isNeeded = question.most > 0](int count) {
		constexpr int NotNeeded = 6602;
		if (count < 1 || !isNeeded) return Word(NotNeeded);
		bool isFed = type == PropType::Food || type == PropType::Medicine;
		return isFed ? EffectsOf(type, id, count) : PropModule::GetPropName(type, id);
	};
	question.confirm = [this](int count) { Use(count); };
	LotSizeUseUI->Open(std::move(question));
}

// Selling and storing

void PropInfoPanel::InitSellUI() {
	bool isThrown = shown.place == OperationPlace::NewMap;
	CountDialog::Question question{.title = Word(isThrown ? 2541 : 108), .owned = shown.num, .most = shown.num};
	// Throwing away brings no gold, so all can go. A sale is held to what the purse has room for:
	// of 10 with room for the gold of 4, at most 4 can be chosen. If not even one fits, a message
	// takes the place of the dialog.
	if (!isThrown) {
		question.most = std::min(shown.num, ItemLimits::RoomForGoldOf(shown.type, shown.id));
		if (question.most < 1 && shown.num > 0) return Toast(ItemLimits::PurseIsFull);
	}
	// Equipment is handled piece by piece, whatever number is shown.
	question.single = shown.type == PropType::Equipment || shown.num == 1;
	question.describe = [type = shown.type, id = shown.id, isThrown](int count) {
		if (isThrown)
			return Word(Words::Weight) + Word(Words::Colon) +
			       AsText(float(count) * PropModule::GetPropWeight(type, id));
		// Multiplied in 64 bits: 100000 things at 50000 each make 5000000000, which a 32-bit int
		// cannot hold.
		return Word(Words::GoldEarned) + Word(Words::Colon) +
		       AsText(int64_t(count) * PropModule::GetPropSellValue(type, id));
	};
	question.confirm = [this](int count) {
		auto sell = shown.sell; // it may show something else here
		if (sell) sell(count);
	};
	SellUI->Open(std::move(question));
}

void PropInfoPanel::OnClickPutInWarehouse() {
	// Equipment goes singly and without asking for a number.
	if (shown.type == PropType::Equipment) return OnClickConfirmPutInWarehouse(1);
	auto panel = Open<QuantityControlPanel>();
	if (!panel) return;
	// Storing closes this pop-up, but it may also close before the number is confirmed, hence the
	// reference that is tested first.
	panel->Init("", 1, 1, shown.num, [self = Ref(this)](int count) {
		if (self) self->OnClickConfirmPutInWarehouse(count);
	});
}

void PropInfoPanel::OnClickConfirmPutInWarehouse(int count) {
	// Copied before the call for the same reason as in Use; closing comes last, when the thing has
	// been stored.
	auto store = shown.store;
	if (store) store(count);
	LoadPanel::ClosePanel(node);
}

// Explanations

void PropInfoPanel::OnClickHelpBtn() {
	At("HelpHintUI")->Show(true);
	SetText("HelpHintUI/Title", Word(865));
	// A line in tiny type makes a smaller gap between the paragraphs than an empty line would.
	const std::string space = "\n<size=5>\n</size>";
	SetText("HelpHintUI/Desc", Word(861) + space + Word(862) + space + Word(863) + space + Word(864) + "\n");
	SetText("HelpHintUI/True/Text", Word(Words::Confirm));
}

void PropInfoPanel::OnClickLookAIBtn() {
	// The position ties a species to its kind, so the list must not be sorted: kind 4 reads
	// Examples[3], which is 11019, and kind 5 reads 11018.
	constexpr int Examples[] = {11015, 11016, 11017, 11019, 11018}; // a species for each of the five
	At("AIHintUI")->Show(true);
	SetText("AIHintUI/Title", Word(865));
	SetText("AIHintUI/True/Text", Word(Words::Confirm));
	NodeRef list = At("AIHintUI/Scroll View/Viewport/Content");
	for (int kind = 1; kind <= 5; kind++) {
		// The long description stands in the rows of the species, so one is looked up for each
		// kind. If that species is missing the heading stays and the description is empty.
		auto *pet = CSV::pet_def::Find(Examples[kind - 1]);
		list->Find<Text>(AsText(kind) + "/T/Text")->text = PetData::GetAIDesc(kind);
		list->Find<Text>(AsText(kind) + "/Desc")->text = pet ? DescFormat::GetDesc(pet->pet_ai_desc()) : "";
	}
}

void PropInfoPanel::OnCloseHintUI() { At("HelpHintUI")->Show(false); }
void PropInfoPanel::OnCloseAIHintUI() { At("AIHintUI")->Show(false); }
