/*
 * Runs the pop-up of an element from the first look to the gain. Init presents it and may tell its
 * introduction; the button checks the cost and starts the work with InitState_2. InitState_3 then
 * collects the reward and either closes the pop-up or has ShowGain turn it into the page with the
 * results. Once `hasBegun` is set, the same button just closes.
 */
#include "game/world/elements/MapWidgetPanel_1.h"

#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/items/rewards/GainToast.h"
#include "game/items/rewards/RewardList.h"
#include "game/ui/Screen.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/part_respond_event_def.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(MapWidgetPanel_1)
SCREEN(MapWidgetPanel_1, .world = Screen::SlowAsMenu)

/// An animal that does not say what it wants, and its stories for empty and for full hands.
static constexpr int Beggar = 100052, Refuses = 1157, Accepts = 1158;
static constexpr int ClosesAtOnce = 100006;

void MapWidgetPanel_1::Init(MapWidgetNature &widgetNature) {
	if (!Present(&widgetNature)) return;
	InitState_1();
	if (row->id() == Beggar) ShowCostLine("");
	if (row->type_para2() > 0 && !state->IsUnLock) Introduce();
}

void MapWidgetPanel_1::Introduce() {
	// The flag is set in the callback and not before the story. The callback holds `state` itself
	// and not the panel, so it does not depend on the pop-up.
	ArrivalPlots::Tell(Truncate(row->type_para2()), [state = state] { state->IsUnLock = true; });
}

void MapWidgetPanel_1::OnClickBtn() {
	if (hasBegun || Cost().IsOnlyLookedAt()) return Close();
	if (row->id() == Beggar) {
		MapElementModule::Tell(Cost().IsAtHand() ? Accepts : Refuses);
		// The story of refusal has been told by now, so he leaves without the check below.
		if (!Cost().IsAtHand()) return Close();
	}
	if (Cost().Check()) InitState_2();
}

void MapWidgetPanel_1::InitState_3() {
	auto gain = MapElementModule::UseReward(*row, *state);
	if (gain.isDropMissing || row->id() == ClosesAtOnce) return Close();
	ShowGain(gain);
}

void MapWidgetPanel_1::ShowGain(const MapElementModule::Gain &gain) {
	std::vector<std::string> lines;
	for (auto [id, amount] : gain.attributes)
		lines.push_back(DescFormat::GetDesc(CSV::role_attribute_def::Get(id)->attribute_name()) +
		                InRed(Format("+{0}", amount)));
	std::string desc = DescFormat::GetDesc(row->desc_end()), result = Join(lines, "\n");
	// Without items and attributes the result would be blank, so the description takes its place
	// and leaves its own empty.
	if (gain.items.empty() && lines.empty()) std::swap(desc, result);
	for (const char *part : {"Stand", "Icon", "Desc"}) At(part)->Show(false);
	At("End")->Show(true);
	SetText("End/Desc", desc);
	SetText("End/Result", result);
	Find<RewardList>("End/Rewards")->Show(gain.items);
	GainToast::Forget(); // it would lie on the title
	SetText("Button/Text", DescFormat::GetDesc(row->button_end()));
}
