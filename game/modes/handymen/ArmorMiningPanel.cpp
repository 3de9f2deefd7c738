/*
 * Shows the suit in the pit and drives it while the panel is open. Each frame either advances the
 * work and scrolls the rock, or looks whether a suit at rest has been mended; after that the state
 * line, the ground and the buttons are drawn from the result. Everything lasting lies in the saved
 * Mining() record, even the place of the ground picture, while the panel itself holds only the
 * dots of the state line. A tutorial of steps 500 to 508 runs on top until it has been finished
 * once.
 */
#include "game/modes/handymen/ArmorMiningPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/handymen/armour/ArmorPanel.h"
#include "game/modes/handymen/armour/SuitPicture.h"
#include "game/modes/handymen/mining/ArmorMiningBagPanel.h"
#include "game/modes/handymen/mining/MiningEventListPanel.h"
#include "game/modes/handymen/mining/MiningLookSettingPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "tables/science_city_def.h"
#include "tables/tar_pits_layer.h"

#include <algorithm>

COMPONENT_NAME(ArmorMiningPanel)
SCREEN(ArmorMiningPanel, .taps = Screen::Guided)

namespace {

using Pits = ArmorMiningModule;
// Ids of texts for Word. Names without a number count on from the one before, so Surveys to Ready
// are 2104 to 2107, and a name put in between would shift those behind it.
enum {
	Metres = 2149,
	Temperature = 2069,
	Hardness,
	Drills = 2103,
	Surveys,
	Mends,
	OutOfOil,
	Ready,
	Bottom = 2142,
	NoEvents = 2162,
	InTheWay = 2164,
	NotDealtWith = 2766,
	Dot = 7452
};

// An empty tank alone is not enough: a suit still at work, or oil in the bag, keeps the hint away
// and the start button from being held back for this reason.
bool HasNoOil() { return Mining().Oil < 1 && !Mining().IsWorking && BackpackModule::GetPropNum(Pits::OilItem()) < 1; }
// An empty text means that a survey may begin. A broken hull is told before anything about the
// layer.
std::string WhyNotSurvey() { return Mining().Hp > 0 ? Pits::ClosedLayer() : Word(Words::ArmourIsBroken); }

} // namespace

void ArmorMiningPanel::Created() {
	// While any guide is up, the panel stays open.
	OnClick("Ret", [this] {
		if (!GuidePanel::Me) LoadPanel::ClosePanel(node);
	});
	OnClick("Help", [] {
		enum { HowItWorks = 2094 };
		if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(Words::Help), Word(HowItWorks));
	});
	OnClick("Bag", [] { Open<ArmorMiningBagPanel>(); });
	OnClick("Start", [this] {
		if (auto text = Pits::StartDrilling(); !text.empty()) Toast(text);
		ShowGauges();
	});
	OnClick("Look", [this] { OnClickLookBtn(); });
	OnClick("Armour", [] { Open<ArmorPanel>(); });
	OnClick("Events", [this] { OnClickEventBtn(); });
	OnClick("Suit", [this] { OnClickRepairSpeed(); });
	for (const char *shown : {"Guide", "Hp", "Oil"}) OnClick(shown, [] {});
	Pits::ResetAttrib();
	Pits::RecordDepth();
	UpdateArmorState();
	Init();
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "进入钻地界面", "*");
	BeginGuide();
}

// Step 506 points into the bag panel, which is why GetGuidePosition below has no case for it.
static Vec3 GetMiningPosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{506, 506, "ArmorMiningBagPanel"}, {501, 508, "ArmorMiningPanel"}}, GuideID, Origin);
}

// Finishing ignores how the guide ended and sets the flag in either case; from then on neither
// resume nor BeginGuide starts it again. Resuming opens the city first, so that the pit lies above
// it.
static const GuideRange::Of tutorial({
    .first = 500,
    .last = 508,
    .position = GetMiningPosition,
    .finish = [](bool) { WorldRecords::Progress().IsFinishMiningGuide = true; },
    .resume =
        [] {
	        if (WorldRecords::Progress().IsFinishMiningGuide) return;
	        Open<ScienceCityPanel>();
	        Open<ArmorMiningPanel>();
        },
});

void ArmorMiningPanel::BeginGuide() {
	if (WorldRecords::Progress().IsFinishMiningGuide) return;
	if (auto guide = GuidePanel::Begin(tutorial.Resumed())) guide->InitMiningGuide();
}

void ArmorMiningPanel::Frame() {
	if (Mining().IsWorking) {
		// The rules move on first, so that the ground and the gauges show this frame's depth, oil
		// and hull.
		Pits::UpdateMiningState();
		MoveGround();
		Init();
	} else {
		UpdateArmorState();
		ShowGauges();
	}
	InitState();
	PlaceGround();
	At("NoOil")->Show(HasNoOil());
	ShowAsReady(At("Start"), !HasNoOil() && Pits::WhyNotDrill().empty());
	ShowAsReady(At("Look"), WhyNotSurvey().empty());
}

void ArmorMiningPanel::Init() {
	ShowGauges();
	auto open = Pits::GetMiningEventList();
	if (std::ranges::find(open, Pits::GetUnLockLayerEventID()) != open.end())
		Toast(Format(Word(NotDealtWith), Pits::GetLayerEventName()));
}

/// The city below lets the suit work on, too, and an event can break it.
void ArmorMiningPanel::ShowGauges() {
	// The maximum is 0 until the tank and hull are first filled; dividing by at least 1 then gives
	// an empty bar instead of a division by zero.
	Find<Image>("Hp/Image")->fill.amount = float(Mining().Hp) / float(std::max(Mining().MaxHp, 1));
	Find<Image>("Oil/Image")->fill.amount = float(Mining().Oil) / float(std::max(Mining().MaxOil, 1));
	SetText("Hp/Text", Format("{0}/{1}", std::max(Mining().Hp, 0), Mining().MaxHp));
	SetText("Oil/Text", Format("{0}/{1}", std::max(Mining().Oil, 0), Mining().MaxOil));
	// Depth is kept as a positive number and shown as a negative one: 12.34 reads -12.34.
	SetText("Depth", Fixed(-Mining().depth, 2) + Word(Metres));
	if (auto *layer = Pits::Layer()) {
		SetText("Layer", Format("{0}\n{1}{2}℃\n{3}{4}", DescFormat::GetDesc(layer->name()), Word(Temperature),
		                        layer->temperature(), Word(Hardness), layer->layer_hp()));
		double height = std::max(layer->depth_max() - layer->depth_min(), 1);
		// The share of the present layer already passed: at 150 in a layer from 100 to 300 it is
		// 50 / 200, a quarter.
		Find<Image>("Way/Image")->fill.amount = float((Mining().depth - layer->depth_min()) / height);
	}
	At("Events/RedPoint")->Show(IsShowRedPoint());
	// It can be changed from here, also while it works.
	Find<Image>("Suit")->sprite = Mining().Hp < 1 ? LoadSprite::GetCommen("MiningArmorState_2") : SuitPicture("Armor_");
}

void ArmorMiningPanel::InitState() {
	if (Mining().IsWorking) {
		if (Clock::Game() - PointAddTime > 1) {
			PointAddTime = Clock::Game();
			// Goes 1, 2, 3 and back to 1, one step whenever more than a second of game time has
			// passed.
			PointNum = PointNum % 3 + 1;
		}
		std::string text = Word(Mining().ModuleType == MiningSystem::Drills ? Drills : Surveys);
		for (int i = 0; i < PointNum; i++) text += Word(Dot);
		return SetText("State", text);
	}
	// The first reason that holds is told, so the order matters: a broken suit shows its repair
	// time even when the tank is empty too, and at the bottom the lack of oil is no longer
	// mentioned.
	SetText("State", Mining().Hp < 1 ? Word(Mends) + "\n" + Countdown(Pits::GetArmorRepairTime())
	                 : Mining().depth >= Pits::GetMaxDepth() ? Word(Bottom)
	                 : Mining().Oil < 1                      ? Word(OutOfOil)
	                 : Pits::IsCanIntoNextLayer()            ? Word(Ready)
	                                                         : Format(Word(InTheWay), Pits::GetLayerEventName()));
}

/// A suit at rest: broken, out of oil, or as it should be.
void ArmorMiningPanel::UpdateArmorState() {
	if (Mining().Hp < 1) {
		Pits::FinishRepair();
		// Reached only in the call in which the repair ends, since the hull was below 1 just
		// before.
		if (Mining().Hp >= 1) Init();
	}
	bool isBroken = Mining().Hp < 1;
	At("Suit/RedPoint")->Show(isBroken);
	At("Suit/Badge")->Show(isBroken || Mining().Oil < 1);
	// One badge serves both troubles, and a broken hull wins over an empty tank. The red point
	// stands for the broken hull alone.
	Find<Image>("Suit/Badge")->sprite = LoadSprite::GetCommen(isBroken ? "ArmorHint_2" : "ArmorHint_1");
}

/// The rock goes by as quickly as the suit gets on.
void ArmorMiningPanel::MoveGround() {
	constexpr float PictureHeight = 483;
	auto *settings = CSV::science_city_def::Get(1);
	auto *layer = Pits::Layer();
	// UpdateArmorState is not called by Frame during work, so a badge left from the rest before
	// must be hidden here.
	At("Suit/Badge")->Show(false);
	// A survey does not get deeper, so the rock stands still.
	if (!settings || !layer || Mining().ModuleType == MiningSystem::Surveys) return;
	float drill = float(ArmorModule::GetArmorAttrib(ArmorModule::Suit, ArmorModule::Drill));
	// In shares of the picture: drill 200 against a layer of 100, with a distance of 10 and a time
	// of 5, makes 2 * 10 / 5 = 4, and 4 / 483 is about 0.008 for each unit of the clock's step.
	float speed = drill / float(layer->layer_hp()) * float(settings->distance_para()) / float(settings->drill_time()) /
	              PictureHeight;
	double &place = Mining().ImagePosition;
	// Runs from 1 down to 0 and then starts again at 1. The last step may go below 0, which
	// PlaceGround clamps.
	place = place > 0 ? place - double(speed * Clock::Step()) : 1;
}

/// The picture is twice as high as what repeats in it, and wide enough for any window.
void ArmorMiningPanel::PlaceGround() {
	constexpr float Shape = 1800 / 1600.0f;
	Vec2 screen = node->Size();
	// A window of 1080 by 1920 gives a height of 3840 and a width of 4320. The width decides only
	// in windows more than twice as wide as that shape needs.
	float height = std::max(2 * screen.y, screen.x / Shape);
	NodeRef ground = At("Ground");
	ground->SetSize({height * Shape, height});
	auto moved = float(std::clamp(1 - Mining().ImagePosition, 0.0, 1.0));
	// A full run moves the picture by half its height, which is one repeat, so the jump back to
	// the start is not seen. In the window above, y goes from -960 to 960.
	ground->SetLocalPos({0, screen.y / 2 - height / 2 + moved * height / 2, 0});
}

bool ArmorMiningPanel::IsShowRedPoint() { return std::ranges::any_of(Pits::GetMiningEventList(), Pits::IsUrgent); }

void ArmorMiningPanel::OnClickEventBtn() {
	if (GuidePanel::Me) return;
	if (!Pits::IsHaveEvent()) return Toast(NoEvents);
	Open<MiningEventListPanel>();
}

void ArmorMiningPanel::OnClickLookBtn() {
	// The same test sets the look of the button in Frame; a tap on it still tells the reason.
	if (auto why = WhyNotSurvey(); !why.empty()) return Toast(why);
	Open<MiningLookSettingPanel>();
}

/// A broken suit can be mended sooner, an empty tank be filled.
void ArmorMiningPanel::OnClickRepairSpeed() {
	// The hull comes first: while it is broken, a tap offers the quicker repair and leaves the
	// tank alone.
	if (Mining().Hp < 1) {
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::装甲修复加速);
		return;
	}
	if (auto text = Pits::FillTank(); !text.empty()) Toast(text);
	Init();
}

Vec3 ArmorMiningPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 501: return PositionOf(At("Hp"));
	case 502: return PositionOf(At("Oil"));
	case 503: return PositionOf(At("Guide"));
	case 504: return PositionOf(At("Start"));
	case 505: return PositionOf(At("Bag"));
	case 507: return PositionOf(At("Events"));
	case 508: return PositionOf(At("Ret"));
	default: return PositionOf({});
	}
}
