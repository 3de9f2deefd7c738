/*
 * Leads the player through a chain of events: unlock, choose an option, wait, work, see the
 * result, go on. Init finds the widget's saved state and shows either the locked page or the
 * current event. From there each step sets up the next by replacing the functions behind the
 * buttons or by starting a slider that calls on when it ends. The event pointer says which step is
 * shown, while NowEvent in the saved state lets a later visit resume there.
 */
#include "game/modes/expedition/causeway/CollectionEventsPanel_Backup.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/config/GamePara.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/widgets/SliderChange.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_event_options.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_instance_event_gather.h"
#include "tables/survive_monster_def.h"

COMPONENT_NAME(CollectionEventsPanel_Backup)

static constexpr int Options = 3, GoOn = 2542;
static constexpr int FirstWork = 2, LastWork = 4; ///< types of events that take a tool

static bool TakesTool(const CSV::survive_instance_event &event) {
	return event.event_type() >= FirstWork && event.event_type() <= LastWork;
}

void CollectionEventsPanel_Backup::Created() {
	constexpr int Heading = 2543;
	SetText("T1", Word(Heading));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("BtnList/Quit/Button", [this] {
		// The copy keeps the function alive while it runs, because going on to the next event
		// assigns a new one to quit.
		if (auto act = quit) act();
	});
	for (int i = 0; i < Options; i++)
		OnClick(Format("BtnList/{0}/Button", i + 1), [this, i] {
			// Choose empties this slot while its function is still running; without the copy, the
			// captured item and id would be destroyed under it.
			if (auto act = actions[i]) act();
		});
}

void CollectionEventsPanel_Backup::Init(int WidgetID) {
	widget = CSV::part_respond_event_def::Get(WidgetID);
	auto *chain = widget ? CSV::survive_instance_event_gather::Get(Truncate(widget->type_para1())) : nullptr;
	if (!chain) return LoadPanel::ClosePanel(node);
	widgetNature = MapInfoModule::StateOf(*widget);
	// A widget met for the first time has no state yet, so one is added and then looked up again.
	if (!widgetNature) {
		MapInfoModule::AddMapWidgetNature(WidgetID);
		widgetNature = MapInfoModule::StateOf(*widget);
	}
	SetText("Title", DescFormat::GetDesc(widget->name()));
	if (!widgetNature->IsUnLock) return ShowLocked(*chain);
	event = CSV::survive_instance_event::Get(widgetNature->NowEvent);
	// A NowEvent without a row begins the chain at its start.
	if (!event) event = CSV::survive_instance_event::Get(chain->start_event());
	ShowEvent();
}

void CollectionEventsPanel_Backup::ShowState(bool isWork) {
	At("State_1")->Show(!isWork);
	At("State_2")->Show(isWork);
	// Without an event, as on the locked page, or without a monster as its target, the widget's
	// own picture is shown.
	auto *target = event ? CSV::survive_monster_def::Get(event->event_target()) : nullptr;
	auto *picture =
	    target ? LoadSprite::GetUnitPicture(target->res_id()) : LoadSprite::GetPartRespond(widget->resource_id());
	Find<Image>(isWork ? "State_2/Icon" : "State_1/Icon")->sprite = picture;
}

void CollectionEventsPanel_Backup::Quit(int caption) {
	SetText("BtnList/Quit/Button/Text", Word(caption));
	quit = [this] { LoadPanel::ClosePanel(node); };
}

// The item's name is its number and picks the slot: "2" fills actions[1]. Button and slider are
// reset here because Choose may have swapped them for the same item earlier.
void CollectionEventsPanel_Backup::Offer(const NodeRef &item, std::string text, std::function<void()> action) {
	item->Show(true);
	item->At("Button")->Show(true);
	item->At("Slider")->Show(false);
	item->Find<Text>("Button/Text")->text = std::move(text);
	auto picture = item->Find<Image>("Button");
	picture->color = picture->color.WithAlpha(action ? 1 : 0.5f);
	actions[ToInt(item->name) - 1] = std::move(action);
}

void CollectionEventsPanel_Backup::ShowLocked(const CSV::survive_instance_event_gather &chain) {
	event = nullptr;
	ShowState(false);
	SetText("State_1/Desc", DescFormat::GetDesc(chain.unlock_desc()));
	SetText("Hint", "");
	// All three are hidden first; Offer then shows the first again as the unlock button.
	for (int i = 1; i <= Options; i++) At(Format("BtnList/{0}", i))->Show(false);
	bool isOpen =
	    UnLcokCondition::ConditionIsFinish(chain.unlock_type(), chain.unlock_para1(), chain.unlock_para2(),
	                                       chain.unlock_para3(), chain.unlock_type_is_all(), OperationPlace::Normal);
	// The row is captured by reference and read again on the tap, so it has to outlive this call.
	auto unlock = [this, &chain] {
		widgetNature->IsUnLock = true;
		widgetNature->NowEvent = chain.start_event();
		event = CSV::survive_instance_event::Get(chain.start_event());
		ShowEvent();
	};
	Offer(At("BtnList/1"), DescFormat::GetDesc(chain.unlock_but_desc()), isOpen ? unlock : std::function<void()>());
	Quit(Words::Leave);
}

void CollectionEventsPanel_Backup::ShowEvent() {
	if (!event) return LoadPanel::ClosePanel(node);
	ShowState(false);
	SetText("State_1/Desc", DescFormat::GetDesc(event->event_start_desc()));
	for (int i = 0; i < Options; i++) {
		NodeRef item = At(Format("BtnList/{0}", i + 1));
		int id = event->options_start_id() + i;
		// Option ids run on from the start id: 10 to 11 fills two buttons, and the third, 12, lies
		// past the end and is hidden.
		auto *option = id <= event->options_end_id() ? CSV::survive_event_options::Get(id) : nullptr;
		item->Show(option);
		if (!option) continue;
		bool isOpen = UnLcokCondition::ConditionIsFinish(
		    option->options_condition_type(), option->options_condition_para1(), option->options_condition_para2(),
		    option->options_condition_para3(), option->options_condition_type_is_all(), OperationPlace::Normal);
		// A tool that lasts no longer would leave nothing to pay with.
		if (TakesTool(*event) && OutMapUtil::GetAllEquipDurable(event->id()) < event->need_durability()) isOpen = false;
		Offer(item, DescFormat::GetDesc(option->options_desc()),
		      isOpen ? [this, item, id] { Choose(item, id); } : std::function<void()>());
	}
	ShowHint();
	Quit(Words::Leave);
}

void CollectionEventsPanel_Backup::ShowHint() {
	constexpr int OfFight = 1;
	// A fight shows its cost text; work with a tool shows what it needs, and other types leave the
	// hint empty.
	if (event->event_type() == OfFight) return SetText("Hint", DescFormat::GetDesc(event->cost_desc()));
	SetText("Hint", TakesTool(*event) ? OutMapUtil::NeedText(event->id()) : "");
}

void CollectionEventsPanel_Backup::Choose(const NodeRef &item, int id) {
	ClickOptionID = id;
	// Emptied before the wait begins, so that a second tap on any option can't start the work
	// twice. Leaving stays possible, since quit is separate.
	for (auto &action : actions) action = {};
	int wait = CSV::survive_event_options::Get(id)->options_wait();
	// An option without a wait goes straight to work, with no slider in its button.
	if (wait < 1) return BeginWork();
	item->At("Button")->Show(false);
	item->At("Slider")->Show(true);
	item->Find<SliderChange>("Slider")->Init(float(wait), [this](NodeRef) { BeginWork(); });
}

void CollectionEventsPanel_Backup::BeginWork() {
	constexpr int Seconds = 47, Durability = 48; // game parameters of a tick
	ShowState(true);
	for (int i = 1; i <= Options; i++) At(Format("BtnList/{0}", i))->Show(false);
	// Time follows from wear: a need of 10 at 2 for each tick makes 5 ticks, and at 3 seconds each
	// the slider runs for 15. The lower bound keeps a parameter of 0 from dividing by zero.
	float ticks = float(event->need_durability()) / std::max(GamePara(Durability, 1), 0.001f);
	Find<SliderChange>("State_2/Slider")->Init(ticks * GamePara(Seconds, 1), [this](NodeRef) { FinishWork(); });
}

void CollectionEventsPanel_Backup::FinishWork() {
	constexpr int Won = 1;
	// Kept because ShowResult may already move event on to the next one, while the task and the
	// settlement belong to the one just finished.
	int id = event->id();
	if (TakesTool(*event)) OutMapUtil::PropConsume(id, 1);
	ShowResult();
	TaskbarModule::UpdateTaskbarState_Type200_201(id);
	if (auto panel = Open<NewMap_2::OutMapEventSettlePanel>()) panel->Init(id, Won, {});
}

/// What comes next is noted at once, so that nobody who closes the panel here does the same again.
void CollectionEventsPanel_Backup::ShowResult() {
	auto *option = CSV::survive_event_options::Get(ClickOptionID);
	std::string after = DescFormat::GetDesc(event->event_end_desc());
	ShowState(false);
	SetText("State_1/Desc", DescFormat::GetDesc(option->options_results_desc()));
	SetText("Hint", "");
	// An empty end text closes the chain here even if the option names a next event; NowEvent then
	// stays as it was.
	auto *next = after.empty() ? nullptr : CSV::survive_instance_event::Find(option->options_next_event());
	if (!next) return Quit(Words::Leave);
	widgetNature->NowEvent = next->id();
	event = next;
	SetText("BtnList/Quit/Button/Text", Word(GoOn));
	// The leave button now leads on. The page still shows the old result, although event is
	// already the next one.
	quit = [this] { ShowEvent(); };
}
