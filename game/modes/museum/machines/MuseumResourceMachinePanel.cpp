/*
 * Lists the museum's machines with how full they are, and lets the player collect, upgrade and
 * speed up. InitResourceMachineList builds one item per machine, and Frame refreshes these items
 * once a second without rebuilding them. The actions run through Museum and rebuild the list when
 * they call back, by which time the panel may be closed, hence the tested Ref. The overview shows
 * just names and bars, and the full view adds the rest.
 */
#include "game/modes/museum/machines/MuseumResourceMachinePanel.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/costs/CostLine.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumResourceMachinePanel)
SCREEN(MuseumResourceMachinePanel, .taps = Screen::Guided)

static Global<int> hurried; ///< the machine for which help is offered
// Looks the machine up each time it is asked, by the ID in `hurried`. The offer ends when that
// machine is gone or holds as many minutes as it can.
static const Aids::Of speedUp(AdvertisementType::博物馆产出加速, {.isOver = [] {
	                              auto *machine = Museum::Instance->museumResourceMachine.GetResourceMachine(*hurried);
	                              return !machine || machine->MinutesHeld() >= machine->maxOutputTime;
                              }});

static Costs UpgradeCosts(const CSV::museum_resource_machine &row) {
	return Costs::Of(row.upgrade_type(), row.upgrade_id(), row.upgrade_num());
}

/// Why nothing can be collected yet; empty when something can.
static std::string WhyNotYet(const MuseumResourceMachine::ResourceMachine &machine,
                             const CSV::museum_resource_machine &row) {
	enum { Nothing = 3405, TooLittle = 3463 };
	// Less than one interval has passed, so not even the first goods are there.
	if (machine.outputTime < row.output_interval()) return Word(Nothing);
	// Multiplied in 64 bits before dividing, so that large times do not overflow. The division
	// rounds down: with a max_time of 600 and 20 percent required, 119 minutes give 19 and are
	// refused, while 120 give 20 and pass.
	bool isEnough = int64_t(machine.outputTime) * 100 / row.max_time() >= row.takeout_percent();
	return isEnough ? "" : Format(Word(TooLittle), row.takeout_percent());
}

void MuseumResourceMachinePanel::Created() {
	for (const char *way : {"Content/Ret", "Content2"}) OnClick(way, [this] { LoadPanel::ClosePanel(node); });
	NodeRef costs = At("UpgradationPanel");
	// Leaving the costs only hides them; the panel behind stays open.
	for (const char *button : {"Ret", "Cancel"})
		costs->Find<Button>(button)->click.Set([costs] { costs->Show(false); });
	costs->Find<Button>("Confirm")->click.Set([this] { ResourceMachineUpgradation(); });
}

void MuseumResourceMachinePanel::Init(OpenType type) {
	openType = type;
	At("Content")->Show(openType == Full);
	At("Content2")->Show(openType == Overview);
	InitResourceMachineList();
}

void MuseumResourceMachinePanel::InitResourceMachineList() {
	NodeRef content = At(openType == Full ? "Content" : "Content2"), list = content->At("List");
	Util::RemoveChildren(list);
	// The new items are still blank. Without this the refresh would take their goods for already
	// shown and leave them out.
	shown.clear();
	for (const Machine &machine : Museum::Instance->museumViewData->Machines().resourceMachineList) {
		auto *row = machine.Row();
		// A machine without a row gets no item, and the refresh passes over it because it finds no
		// child of that name.
		if (!row) continue;
		NodeRef item = Util::CloneObj(content->At("Item"), list);
		// The name is the key by which UpdateResourceMachine finds the item again.
		item->name = AsText(machine.ID);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(row->name());
		const char *bar = openType == Full ? "Slider_Full_Big_" : "Slider_Full_";
		item->Find<Image>("Schedule/Image")->sprite = LoadSprite::GetMuseumPic(bar + AsText(machine.ID));
		if (openType != Full) continue;
		constexpr int Grade = 3079;
		item->Find<Text>("Grade")->text = Word(Grade) + Word(Words::Colon) + AsText(machine.lv);
		item->Find<Text>("Each")->text = Word(Words::EachTime) + Word(Words::Colon) +
		                                 (row->output_num().empty() ? "" : AsText(row->output_num()[0]));
		item->At("UpgradationButton")->Show(machine.lv < row->max_lv());
		auto bind = [&](const char *button, void (MuseumResourceMachinePanel::*action)(const Machine &)) {
			// Remembers the ID and not the machine, and looks it up again on the click, since the
			// list of machines may have changed in the meantime.
			item->Find<Button>(button)->click.Set([this, action, id = machine.ID] {
				if (auto *now = Museum::Instance->museumResourceMachine.GetResourceMachine(id)) (this->*action)(*now);
			});
		};
		bind("UpgradationButton", &MuseumResourceMachinePanel::OnClickUpgradation);
		bind("ReceiveButton", &MuseumResourceMachinePanel::OnClickReceive);
		bind("Accelerated", &MuseumResourceMachinePanel::OnClickAccelerated);
	}
	// Fills the items at once instead of leaving them blank until the next second.
	UpdateResourceMachine();
}

void MuseumResourceMachinePanel::Frame() {
	// Runs on in every frame, while the refresh below waits until a whole second has gathered.
	untilUpdate -= Clock::Step();
	if ((updateResourceMachineTimer += Clock::Step()) < 1) return;
	updateResourceMachineTimer = 0;
	UpdateResourceMachine();
}

void MuseumResourceMachinePanel::UpdateResourceMachine() {
	NodeRef list = At(openType == Full ? "Content/List" : "Content2/List");
	for (const Machine &machine : Museum::Instance->museumViewData->Machines().resourceMachineList)
		if (NodeRef item = list->Child(AsText(machine.ID))) UpdateResourceMachine(machine, item);
}

void MuseumResourceMachinePanel::UpdateResourceMachine(const Machine &machine, const NodeRef &item) {
	// The test avoids a division by zero. With 150 of 600 minutes the bar is filled to 0.25 and
	// the text says 25%.
	float part = machine.maxOutputTime > 0 ? float(machine.outputTime) / float(machine.maxOutputTime) : 0;
	item->Find<Image>("Schedule/Image")->fill.amount = part;
	std::string text = Format("{0}%", int(part * 100));
	if (openType == Full && !machine.IsFull()) {
		// An empty string means that the time for the present step has run out although the
		// machine is not full. It is shown as 00:00, and the service is asked for the new state.
		std::string left = machine.GetSurplusTimeString();
		text += "    " + (left.empty() ? "00:00" : left);
		if (left.empty()) UpdateFromService();
	}
	item->Find<Text>("Schedule/Time")->text = text;
	if (openType != Full) return;
	ShowAsReady(item->At("Accelerated"), machine.IsWorthSpeedingUp()); // it also fills between two steps
	// The goods depend on the minutes held, so they and the button are redone only when that
	// number changes, not every second.
	if (shown.contains(machine.ID) && shown[machine.ID] == machine.outputTime) return;
	shown[machine.ID] = machine.outputTime;
	if (auto *row = machine.Row()) ShowAsReady(item->At("ReceiveButton"), WhyNotYet(machine, *row).empty());
	item->Find<RewardList>("Reward")->Show(machine.Goods(), true);
}

/// A step has been made of which the game does not know yet.
void MuseumResourceMachinePanel::UpdateFromService() {
	constexpr float Pause = 15;
	// The refresh comes here every second for each machine whose time has run out. The pause is
	// set before asking, so several such machines, or a late answer, lead to one request in 15
	// seconds.
	if (untilUpdate > 0) return;
	untilUpdate = Pause;
	Museum::Instance->needUpdateMuseumInfo = true;
	Museum::GetMuseumResourceInfo({}, false);
}

void MuseumResourceMachinePanel::OnClickReceive(const Machine &machine) {
	constexpr int ExhibitsAreAway = 3587;
	auto *row = machine.Row();
	if (!row) return;
	// The same test decides how the button looks; here its answer tells the player which condition
	// is not met.
	if (std::string refusal = WhyNotYet(machine, *row); !refusal.empty()) return Toast(refusal);
	auto collect = [self = Ref(this), id = machine.ID] {
		Museum::ReceiveResource(id, [self](const Records<PropInfo> &goods) {
			// The list is rebuilt even when no goods came. The reward panel does not need this one
			// and opens even if it was closed.
			if (self) self->InitResourceMachineList();
			if (goods.empty()) return;
			if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), goods, 0, "", {});
		});
	};
	MuseumStolenInfo &stolen = Museum::Instance->museumStolenInfo;
	stolen.OnUpdate();
	// With nothing stolen the goods are collected straight away; otherwise the player is told of
	// it and collecting waits for his consent.
	if (stolen.stolenList.empty()) return collect();
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note),
		                 Format(Word(ExhibitsAreAway), stolen.stolenList.size(),
		                        Museum::Instance->museumConfig.hasStolenResourceMachinePara),
		                 Word(Words::OK), Word(Words::Cancel), collect);
}

void MuseumResourceMachinePanel::OnClickUpgradation(const Machine &machine) {
	auto *row = machine.Row();
	if (!row || machine.lv >= row->max_lv()) return;
	// Kept for the Confirm button, which was wired in Created and does not know the machine.
	upgrading = machine.ID;
	Find<CostList>("UpgradationPanel/Material")->Show(UpgradeCosts(*row));
	At("UpgradationPanel")->Show(true);
}

void MuseumResourceMachinePanel::ResourceMachineUpgradation() {
	// Looked up again, because the level and the player's means may have changed while the costs
	// were open.
	auto *machine = Museum::Instance->museumResourceMachine.GetResourceMachine(upgrading);
	auto *row = machine ? machine->Row() : nullptr;
	if (!row) return;
	if (!UpgradeCosts(*row).AreMet()) return Toast(Costs::NotEnough);
	// The name is copied into the callback, so the message can appear even after the panel has
	// closed.
	Museum::UpgradeResourceMachine(upgrading, [self = Ref(this), name = DescFormat::GetDesc(row->name())] {
		Toast(name + Word(Words::LevelledUp));
		if (!self) return;
		self->At("UpgradationPanel")->Show(false);
		self->InitResourceMachineList();
	});
}

void MuseumResourceMachinePanel::OnClickAccelerated(const Machine &machine) {
	constexpr int AlmostFull = 8563;
	if (!machine.IsWorthSpeedingUp()) return Toast(AlmostFull);
	auto speedUp = [self = Ref(this), id = machine.ID] {
		Museum::ResourceMachineAccelerated(id, [self] {
			Toast(Words::SpedUp);
			if (self) self->InitResourceMachineList();
		});
	};
	if (std::ranges::count(Museum::Instance->speedUps, machine.ID) > 0) return speedUp(); // that one is paid for
	*hurried = machine.ID;
	// The ID has to be in `hurried` before the panel opens, as the offer's isOver reads it from
	// there.
	if (auto panel = Open<AdFunctionPanel>()) panel->Init(AdvertisementType::博物馆产出加速, speedUp);
}

}
