/*
 * Leads the player through a chain of events, each with a text, options and an ending. A chosen
 * option passes the checks for tools and items and perhaps a wait, then SliderCallBack gives its
 * results or enters the event it names. When something has come of it, Advance takes the price and
 * moves the saved event on, and InitState_3 shows the ending with the way onward. The members
 * current, chosen, price and entered carry the state between these steps, because fights, puzzles
 * and talks answer later through callbacks, which hold a Ref in case the panel is gone.
 */
#include "game/modes/exploration/CollectionEventsPanel.h"

#include "engine/base/Texts.h"
#include "engine/draw/Pictures.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/SkillGroupInfoPanel.h"
#include "game/items/DropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapJigsawPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/events/EventCosts.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/modes/exploration/events/FightSpoils.h"
#include "game/modes/exploration/events/OutMapTaskPanel.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/SliderChange.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/MapJumpModule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/riddles/collection/Puzzle_Barrel.h"
#include "game/world/riddles/collection/Puzzle_LookCluesPanel.h"
#include "game/world/riddles/collection/Puzzle_OreCrusher.h"
#include "game/world/riddles/collection/Puzzle_Paint.h"
#include "game/world/riddles/collection/Puzzle_Torches.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/monster_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_event_options.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_instance_event_gather.h"
#include "tables/survive_monster_def.h"

namespace NewMap_2 {

COMPONENT_NAME(CollectionEventsPanel)
SCREEN(CollectionEventsPanel, .parts = {{"BtnList", Screen::Guided}})

namespace {

enum : int { GoOn = 2542, OnTheWay = 2543, Visitor = 6420 };
constexpr int NeedsCard = 39, NeedsItem = 5; ///< kinds of conditions

bool HasCard() { return FileSaveData::Me->GProperty.Vip.IsBuyVIP; }

} // namespace

void CollectionEventsPanel::Created() {
	SetText("T1", Word(OnTheWay));
	OnClick("Ret", &CollectionEventsPanel::OnClose);
	OnClick("BtnList/BtnList/Quit/Button", [this] {
		// The action may call ShowQuit and so replace quit while it runs; calling a copy keeps it
		// alive until it returns.
		if (auto act = quit; act) act();
	});
	Uncovered::screens->Add(*this, [this] { // the card or what an option needs may have come
		// A rebuild removes the buttons, and an open question still holds the one it was asked
		// for, so it has to wait. An unchanged list is left alone.
		if (current && !At("Consume")->Shown() && offered != Options()) Reset();
	});
}

// How far the player is

void CollectionEventsPanel::Init(std::shared_ptr<MapWidgetNature> widget, End end, IntoType type) {
	widgetNature = std::move(widget);
	endCallback = std::move(end);
	intoType = type;
	if (intoType == IntoType::TaskList) SetText("T1", Word(Visitor));
	// The exchange marks the widget as unlocked and tells whether it was so before. One that was
	// unlocked but has no event yet counts as new and gets its first event from the table.
	bool isKnown = std::exchange(widgetNature->IsUnLock, true) && widgetNature->NowEvent > 0;
	if (!isKnown)
		if (auto *row = CSV::part_respond_event_def::Get(widgetNature->ID)) NowEvent() = Truncate(row->type_para1());
	Start(NowEvent());
	// Told here just for a chain that is taken up again, not for one that begins now.
	if (isKnown && current && current->plot_before() > 0) MapElementModule::Tell(current->plot_before());
}

void CollectionEventsPanel::Init(std::shared_ptr<OutMapUnitData> unit, End end) {
	outMapUnitData = std::move(unit);
	endCallback = std::move(end);
	intoType = IntoType::OutMapUnitData;
	// Event 0 means that the unit's chain has not begun; it begins with the event that has the
	// unit's own ID.
	if (NowEvent() == 0) NowEvent() = outMapUnitData->ID;
	Start(NowEvent());
}

// Gives a reference into the unit or, without one, the widget, so that assigning to it moves the
// chain on for the next visit too. One of the two must have been set.
int &CollectionEventsPanel::NowEvent() const {
	return outMapUnitData ? outMapUnitData->nowEvent : widgetNature->NowEvent;
}

void CollectionEventsPanel::Start(int eventID) {
	// This changes what is shown and leaves NowEvent as it is; callers that want the chain to move
	// write it themselves. An unknown event closes the panel.
	current = CSV::survive_instance_event::Get(eventID);
	if (!current) return LoadPanel::ClosePanel(node);
	InitState_1();
}

void CollectionEventsPanel::Reset() {
	// While a slider runs, its handler still needs the button that a rebuild would remove, and
	// after the ending there are no options to rebuild.
	if (current && !executing && EventState == 1) InitState_1();
}

// An event and what can be done there

void CollectionEventsPanel::ShowEvent(const std::string &text, int picture) {
	// Chooses one of three layouts: a plate when there is a picture, else the unit with its text,
	// else the text alone. The target is looked up in a different monster table for chains from
	// the task list, and one that is not found counts as 0, which leads to the text alone.
	bool isPlate = picture > 0;
	auto unit = [this] {
		int target = current->event_target();
		if (intoType == IntoType::TaskList) {
			auto *monster = CSV::monster_def::Find(target);
			return monster ? monster->res_id() : 0;
		}
		auto *monster = CSV::survive_monster_def::Find(target);
		return monster ? monster->res_id() : 0;
	}();
	At("State_1/Type3")->Show(isPlate);
	At("State_1/Icon")->Show(!isPlate && unit > 0);
	At("State_1/Desc")->Show(!isPlate && unit > 0);
	At("State_1/Desc2")->Show(!isPlate && unit == 0);
	if (isPlate) Find<Image>("State_1/Type3/Icon")->sprite = LoadSprite::GetPuzzlePicID(picture);
	if (!isPlate && unit > 0) {
		// In the ending a unit may have a picture of its own: unit 12 looks for
		// ImagePref/UnitPicture/12_done and falls back to the usual one.
		const Sprite *after =
		    EventState == 3 ? Pictures::FindOwn(Format("ImagePref/UnitPicture/{0}_done", unit)) : nullptr;
		Find<Image>("State_1/Icon")->sprite = after ? after : LoadSprite::GetUnitPicture(unit);
	}
	SetText(isPlate ? "State_1/Type3/Desc" : unit > 0 ? "State_1/Desc" : "State_1/Desc2", text);
}

void CollectionEventsPanel::InitState_1() {
	// ShowEvent reads the state to choose the picture, so it has to be set first.
	EventState = 1;
	SetText("Title", DescFormat::GetDesc(current->event_type_desc()));
	ShowEvent(DescFormat::GetDesc(current->event_start_desc()), current->pic_id());
	SetText("Hint", "");
	InitBtnList();
	ShowQuit(Words::Leave, [this] { OnClose(); });
}

void CollectionEventsPanel::ShowQuit(int text, std::function<void()> action) {
	SetText("BtnList/BtnList/Quit/Button/Text", Word(text));
	quit = std::move(action);
	NodeRef column = At("BtnList/BtnList");
	// The way out goes to the end of the column, so call this after the options were added: with
	// four children it gets order 3.
	At("BtnList/BtnList/Quit")->SetOrder(column->Count() - 1);
}

NodeRef CollectionEventsPanel::AddButton(const std::string &text, bool isOpen, std::function<void(NodeRef)> action) {
	NodeRef item = PanelUtil::CloneObj(At("BtnItem"), At("BtnList/BtnList"));
	item->Find<Text>("Button/Text")->text = text;
	auto picture = item->Find<Image>("Button");
	// A closed option is merely dimmed and can still be clicked; the action has to refuse by
	// itself.
	picture->color = picture->color.WithAlpha(isOpen ? 1 : 0.5f);
	item->Find<Button>("Button")->click.Add([item, action = std::move(action)] {
		if (action) action(item);
	});
	return item;
}

static void RemoveOptions(const NodeRef &column) {
	// Quit belongs to the panel and is not cloned like the options. ShowQuit needs it again, so it
	// must survive.
	for (const NodeRef &item : column->Children())
		if (item->name != "Quit") item->Remove();
}

// Pairs each option with whether its conditions hold at this moment. The pointers lead to the
// table's rows, so two such lists are equal exactly when the same options are offered in the same
// state.
std::vector<std::pair<const CollectionEventsPanel::Option *, bool>> CollectionEventsPanel::Options() const {
	constexpr int OnlyWithoutCard[] = {200033, 200036};
	std::vector<std::pair<const Option *, bool>> options;
	for (auto &option : Option::ms_table.Between(current->options_start_id(), current->options_end_id())) {
		if (HasCard() && Util::ArrayContain(OnlyWithoutCard, option.id())) continue;
		bool isOpen = UnLcokCondition::ConditionIsFinish(
		    option.options_condition_type(), option.options_condition_para1(), option.options_condition_para2(),
		    option.options_condition_para3(), option.options_condition_type_is_all(),
		    intoType == IntoType::TaskList ? OperationPlace::Normal : OperationPlace::NewMap);
		options.push_back({&option, isOpen});
	}
	return options;
}

void CollectionEventsPanel::InitBtnList() {
	RemoveOptions(At("BtnList/BtnList"));
	offered = Options();
	for (auto [option, isOpen] : offered) {
		// An option that asks for the card stays bright even when closed, since a click on it
		// leads to the shop.
		bool sellsCard = Util::ArrayContain(option->options_condition_type(), NeedsCard);
		NodeRef item =
		    AddButton(DescFormat::GetDesc(option->options_desc()), isOpen || sellsCard, [=, this](NodeRef on) {
			    if (isOpen) return OnClickEventsBtnItem(on, *option);
			    if (!sellsCard) return;
			    if (auto shop = Open<ShopPanel>()) shop->Init(ShopPanel::Offers, ShopPanel::Card, 0);
		    });
		if (sellsCard) item->Find<Image>("Button")->sprite = LoadSprite::GetCommen("VIPTaskBtn");
	}
}

// What he does

void CollectionEventsPanel::OnClickEventsBtnItem(const NodeRef &button, const Option &option) {
	int event = option.options_type_id();
	if (executing || event <= 0) return;
	auto *row = CSV::survive_instance_event::Get(event);
	if (!row) return;
	// Checked before any question or wait, so that nobody confirms a price for work he has no tool
	// for. A need of 3 with 2 left in all his tools is refused.
	if (EventType::TakesTool(row->event_type()) && OutMapUtil::GetAllEquipDurable(event) < row->need_durability())
		return OutMapUtil::TellMissing(event);
	InitConsume(button, option);
}

static Costs ItemsOf(const CSV::survive_event_options &option) {
	Costs items;
	// The columns belong together by index. With the types {39, 5}, index 0 is skipped and the
	// item is read from index 1 of the three parameter columns.
	for (int i = 0; i < option.options_condition_type().size(); i++)
		if (option.options_condition_type()[i] == NeedsItem && option.options_condition_para1()[i] > 0)
			items.push_back({option.options_condition_para1()[i], option.options_condition_para2()[i],
			                 option.options_condition_para3()[i]});
	return items;
}

/// Things are only taken when the player says so once more.
void CollectionEventsPanel::InitConsume(const NodeRef &button, const Option &option) {
	Costs items = ItemsOf(option);
	// The price of an earlier option may still stand here unpaid, for instance after a fight that
	// was broken off; it must not be taken along with this one.
	price.clear();
	if (items.empty()) return IntoProcess(button, option);
	NodeRef question = At("Consume");
	question->Show(true);
	SetText("Consume/Title", Word(Words::Note));
	SetText("Consume/Desc", DescFormat::GetDesc(option.options_tips()));
	SetText("Consume/True/Text", Word(Words::OK));
	SetText("Consume/False/Text", Word(Words::Cancel));
	// The question is one node shared by all options, so its handlers are replaced; added ones
	// would also answer for options asked about before.
	Find<Button>("Consume/False")->click.Set([question] { question->Show(false); });
	Find<Button>("Consume/True")->click.Set([=, this, &option] {
		question->Show(false);
		bool explores = ElementBag::Carried().IsOfExploration();
		// The bag that is carried now decides where the items are looked for. They are just
		// checked here and stay with the player until Pay takes them.
		price = items.In(explores ? OperationPlace::NewMap : OperationPlace::Normal);
		if (!price.AreMet()) return Toast(Costs::NotEnough);
		IntoProcess(button, option);
	});
}

void CollectionEventsPanel::IntoProcess(const NodeRef &button, const Option &option) {
	chosen = &option;
	// A wait below 1 skips the slider and gives the result at once. Otherwise executing holds off
	// clicks on other options until the slider is full.
	if (option.options_wait() < 1) return SliderCallBack(option);
	executing = true;
	button->At("Button")->Show(false);
	button->At("Slider")->Show(true);
	button->Find<SliderChange>("Slider")->Init(float(option.options_wait()), [=, this, &option](NodeRef) {
		executing = false;
		button->At("Button")->Show(true);
		button->At("Slider")->Show(false);
		SliderCallBack(option);
	});
}

void CollectionEventsPanel::SliderCallBack(const Option &option) {
	const auto &results = option.options_results_type();
	// An empty list, or a 0 in first place, means that the option leads into an event instead of
	// giving results by itself.
	if (!results.empty() && results[0] != 0) {
		// Results are worked off in order, each with the parameters of the same index: type 2 with
		// a first parameter of 500 hands out drop 500.
		for (int i = 0; i < results.size(); i++)
			Result(results[i], option.options_results_para1()[i], option.options_results_para2()[i]);
	} else if (auto *event = CSV::survive_instance_event::Get(option.options_type_id())) {
		if (EventCosts::AreMet(*event)) {
			// Remembered so that Pay can take the event's costs later, once something has come of
			// it.
			entered = event;
			return Enter(*event);
		}
		// An event whose costs are not met is not entered, yet it counts as done: the chain goes
		// on to the ending.
		EventCosts::Lose(*event);
		InitState_2();
	}
}

// Results that end here pay at once. Rewards pay through InitState_2, and a puzzle that reports
// back pays when it is solved, so that giving up costs nothing.
void CollectionEventsPanel::Result(int type, int para1, int para2) {
	enum Results { Rewards = 2, Travel = 3, Puzzle = 4, GoOnWith = 8, ShowPet = 9 };
	constexpr int Story = 2;
	switch (type) {
	case Rewards: Reward(para1); return InitState_2();
	case Travel:
		Pay();
		LoadPanel::ClosePanel(node);
		return MapJumpModule::MapJump(para1, true);
	case Puzzle: return Solve(para1, para2);
	case GoOnWith: Pay(); return para1 == Story ? MapElementModule::Tell(para2) : Start(para2);
	case ShowPet:
		Pay();
		if (auto pet = PetData::CreatPet(para1))
			if (auto skills = Open<SkillGroupInfoPanel>()) skills->Init(pet, false);
		return;
	default: return;
	}
}

/// Rewards of a chain are for the player's home.
void CollectionEventsPanel::Reward(int dropID) {
	auto items = DropModule::AnalysisDrop_3(dropID, 1);
	// The same list is added and then shown, so the panel cannot show other things than were
	// given.
	DropModule::AddDropProp(items, false, 1);
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(items);
}

void CollectionEventsPanel::Solve(int puzzle, int id) {
	enum Puzzles { Jigsaw = 1, Tiles, OreCrusher, Barrel, Paint, Clues, Torches };
	// A puzzle may outlast this panel; the Ref then turns empty and the answer is dropped.
	auto solved = [self = Ref(this)] {
		if (self) self->InitState_2();
	};
	// A finished jigsaw also hands out the first entry of the event's second drop list, before the
	// chain moves on. The option is copied now, as chosen may be another one by then.
	auto glued = [self = Ref(this), option = chosen] {
		auto *event = CSV::survive_instance_event::Find(option->options_type_id());
		if (self && event && !event->drop_id2().empty()) self->Reward(event->drop_id2()[0]);
		if (self) self->InitState_2();
	};
	using namespace ::Puzzle;
	switch (puzzle) {
	case Jigsaw:
		if (auto panel = Open<OutMapJigsawPanel>()) panel->Init(id, glued, JigsawType::解迷, {}, 0);
		return;
	case Tiles:
		if (auto panel = Open<ThreeConsumerGames::ThreeConsumerGamePanel>())
			panel->Init(id, ThreeConsumerGames::IntoType::任务串入口, solved, 0, {});
		return;
	case OreCrusher:
		if (auto panel = Open<Puzzle_OreCrusher>()) panel->Init(id);
		return;
	case Barrel:
		if (auto panel = Open<Puzzle_Barrel>()) panel->Init(id);
		return;
	case Paint: {
		if (!widgetNature) return; // only they keep what was painted
		// The handler shares ownership of the widget, so the record can be emptied even if this
		// panel is gone.
		auto painted = [widget = widgetNature, solved] {
			widget->PaintRecodeDic = {};
			solved();
		};
		if (auto panel = Open<Puzzle_Paint>()) panel->Init(id, widgetNature->PaintRecodeDic, painted);
		return;
	}
	case Clues:
		if (auto panel = Open<Puzzle_LookCluesPanel>())
			panel->Init(id, {widgetNature, widgetNature ? &widgetNature->HintedClues : nullptr}, solved);
		return;
	case Torches:
		if (auto panel = Open<Puzzle_Torches>()) panel->Init(solved);
		return;
	default: return;
	}
}

void CollectionEventsPanel::Enter(const Event &event) {
	// The chain advances before the settlement opens, so closing that panel early loses no
	// progress. Its answer calls InitState_3 and not InitState_2, which would advance a second
	// time.
	auto settle = [this, &event] {
		Advance();
		auto told = [self = Ref(this)](int) {
			if (self) self->InitState_3();
		};
		if (auto panel = Open<OutMapEventSettlePanel>()) panel->Init(event.id(), FightSimulation::Won, told);
	};
	switch (event.event_type()) {
	case EventType::Fight:
	case EventType::Boss: Fight(event); break;
	case EventType::Chop:
	case EventType::Mine:
	case EventType::Mow: settle(); break;
	// Without a drop there is nothing to settle, and the ending follows directly.
	case EventType::Collect: event.drop_id() >= 1 ? settle() : InitState_2(); break;
	case EventType::Hurt:
	case EventType::Choose: break;
	case EventType::Task: {
		auto accepted = [self = Ref(this)](int result) {
			// Closing the task without an answer leaves the event where it was, and the option can
			// be chosen again.
			if (self && result != OutMapTaskPanel::Closed) self->InitState_2();
		};
		if (auto panel = Open<OutMapTaskPanel>()) panel->Offer(event.event_target(), accepted);
		break;
	}
	case EventType::Story:
		ArrivalPlots::Tell(event.event_target(), [self = Ref(this), settle, &event] {
			// settle uses this panel without asking whether it still exists, so self has to be
			// tested before it.
			if (self) event.drop_id() >= 1 ? settle() : self->InitState_2();
		});
		break;
	default: InitState_2();
	}
	if (event.plot_before() > 0) MapElementModule::Tell(event.plot_before());
}

// Fights

void CollectionEventsPanel::Fight(const Event &event) {
	auto end = [self = Ref(this), &event](int result) {
		if (self) self->FightEnd(event, result);
	};
	if (intoType == IntoType::TaskList) {
		auto monster = Monster::CreateMonster(event.event_target(), 0, 1, false, false);
		// If no monster can be made, the empty Ref keeps the fight from opening and the options
		// stay as they are.
		auto panel = monster ? Open<FightEventPanel>() : Ref<FightEventPanel>();
		// The fight takes a single drop, the first of the list, or 0 when the list is empty.
		if (panel) panel->Init(monster, event.drop_id2().empty() ? 0 : event.drop_id2()[0], FightType::任务串, end);
		return;
	}
	FightSpoils::ReportBegin(event);
	if (auto lineUp = Open<OutMapSquarePanel>()) lineUp->Init(event.id(), ScenarioType::新副本, end);
}

/// Whoever has fallen finds it as it was when he comes again.
void CollectionEventsPanel::FightEnd(const Event &event, int result) {
	bool isWon = result == FightSimulation::Won;
	// Any outcome besides won and lost changes nothing: no price is taken and the event can be
	// tried again.
	if (!isWon && result != FightSimulation::Lost) return;
	if (intoType != IntoType::TaskList) FightSpoils::Take(event, isWon);
	// A defeat moves the chain on as well if the hero still stands: lost with 5 Hp leads to the
	// ending, lost with 0 keeps the event.
	if (isWon || PlayerData::GetHero()->Hp > 0) InitState_2();
}

// What comes of it

/// Whoever leaves before something has come of it keeps his things.
void CollectionEventsPanel::Pay() {
	// Both are emptied as they are taken, so a second call before the next choice costs nothing.
	std::exchange(price, {}).Take();
	if (auto *event = std::exchange(entered, nullptr)) EventCosts::Take(*event);
}

void CollectionEventsPanel::Advance() {
	// Paying comes before the end callback, which belongs to the caller and may do anything.
	Pay();
	int worked = chosen->options_type_id(), next = chosen->options_next_event();
	auto *event = CSV::survive_instance_event::Find(worked);
	if (event && EventType::TakesTool(event->event_type())) OutMapUtil::PropConsume(worked, 1);
	// A next event below 1 ends the chain: the callback is taken out so that it runs once, and
	// NowEvent keeps its last value.
	if (next < 1) {
		if (auto end = std::exchange(endCallback, {})) end();
		return;
	}
	if (intoType == IntoType::TaskList)
		TalkingDataMoudle::GameMonitorByKeyValuePair("猫头鹰任务", AsText(NowEvent()), "*");
	NowEvent() = next;
}

// The usual way to an ending. Callers that have advanced already go straight to InitState_3.
void CollectionEventsPanel::InitState_2() {
	Advance();
	InitState_3();
}

void CollectionEventsPanel::InitState_3() {
	EventState = 3;
	// NowEvent may point to the next event by now, but current is still the one just played, and
	// the ending text comes from there. Whoever leaves at this point finds the next event when he
	// returns.
	ShowEvent(DescFormat::GetDesc(current->event_end_desc()), 0);
	RemoveOptions(At("BtnList/BtnList"));
	// A next event of 0 offers the way out; 12 offers to go on and starts event 12 in the same
	// panel.
	int next = chosen->options_next_event();
	if (next < 1)
		ShowQuit(Words::Leave, [this] { OnClose(); });
	else
		ShowQuit(GoOn, [this, next] { Start(next); });
	if (chosen->after() > 0) MapElementModule::Tell(chosen->after());
}

void CollectionEventsPanel::OnClose() { LoadPanel::ClosePanel(node); }

// Before a chain begins

void CollectionEventsPanel::InitUnLock() {
	// Goes from the widget to its row and from there to the chain. If the widget or a row is
	// missing, the panel closes, so the widget has to be set before this call.
	auto *widget = widgetNature ? CSV::part_respond_event_def::Get(widgetNature->ID) : nullptr;
	auto *chain = widget ? CSV::survive_instance_event_gather::Get(Truncate(widget->type_para1())) : nullptr;
	if (!chain) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(widget->name()));
	// There is no current event yet, and ShowEvent would need one, so the parts are switched by
	// hand.
	for (const char *part : {"Icon", "Desc"}) At("State_1")->At(part)->Show(true);
	for (const char *part : {"Type3", "Desc2"}) At("State_1")->At(part)->Show(false);
	Find<Image>("State_1/Icon")->sprite = LoadSprite::GetPartRespond(widget->resource_id());
	SetText("State_1/Desc", DescFormat::GetDesc(chain->unlock_desc()));
	SetText("Hint", "");
	RemoveOptions(At("BtnList/BtnList"));
	bool isOpen =
	    UnLcokCondition::ConditionIsFinish(chain->unlock_type(), chain->unlock_para1(), chain->unlock_para2(),
	                                       chain->unlock_para3(), chain->unlock_type_is_all(), OperationPlace::Normal);
	AddButton(DescFormat::GetDesc(chain->unlock_but_desc()), isOpen, [=, this](NodeRef) {
		// The closed button is dimmed but still takes clicks. Whether it is open was settled when
		// the panel was filled.
		if (!isOpen) return;
		// The unlocking and the first event are stored before Start, so that a later visit takes
		// the chain up from there.
		widgetNature->IsUnLock = true;
		NowEvent() = chain->start_event();
		Start(NowEvent());
	});
	ShowQuit(Words::Leave, [this] { OnClose(); });
}

} // namespace NewMap_2
