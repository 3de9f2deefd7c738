/*
 * Draws the altar from Land().lostLandAltars and passes the player's taps on to LostLandModule,
 * which takes the price and changes the state. Created binds the buttons and ends in Refresh,
 * which writes the texts, prices and rows anew from the present state. The panel keeps no copy of
 * level or points, so a handler that has changed something must call Refresh or the old numbers
 * stay on view. Offerings are made in the child dialog of that name, which reports back through
 * its offered callback.
 */
#include "game/modes/lost_land/altar/LostLandAltarPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/altar/Offerings.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/lostland_altar_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

COMPONENT_NAME(LostLandAltarPanel)
SCREEN(LostLandAltarPanel, .taps = Screen::Guided)

namespace {

// Numbers of texts in the word table. Members without a value count on from the one above, so
// Purge is 1648 and Experience 1652; a new entry put between them would shift those that follow.
enum : int {
	Offering = 1647,
	Purge,
	LevelText = 1651,
	Experience,
	Might,
	PointsLeft,
	AtAWall,
	Purged = 1658,
	PointsBack = 1660,
	OfferingsHelp = 1665,
	PointsHelp,
	WallsHelp,
	AtTheTop,
	MoreOfSpoils = 2860,
	NoPoints = 3023,
	Carried,
	CarriedShares,
	NothingToTakeBack = 6900
};

/// The artifact that carries bonuses out of the Lost Land. Its picture is dark until it carries some.
constexpr int AltarsShadow = 13011;

// Gives an empty name for an attribute without a row, so the line that uses it still gets built.
std::string NameOf(int attribute) {
	auto *row = CSV::role_attribute_def::Get(attribute);
	return row ? DescFormat::GetDesc(row->attribute_name()) : "";
}

} // namespace

void LostLandAltarPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Main", [this] { OnClickMain(); });
	for (const char *button : {"Artifact", "View"}) OnClick(button, [this] { ShowCarried(); });
	Find<Image>("Artifact")->sprite = LoadSprite::GetMaterialSprite(PropType::Artifact, AltarsShadow, -1);
	OnClick("Help", [] {
		if (auto help = Open<SystemHelpHintPanel>())
			help->Init(Word(Words::Note), Word(OfferingsHelp) + "\n\n" + Word(PointsHelp) + "\n\n" + Word(WallsHelp));
	});
	// Asks again whether points were spent instead of relying on how Refresh drew the button. The
	// price is fetched at each opening, so it fits the state at that moment.
	OnClick("Reset", [this] {
		if (!LostLandModule::HasSpentPoints()) return Toast(NothingToTakeBack);
		At("ResetUI")->Show(true);
		Find<CostList>("ResetUI/Price")->Show(LostLandModule::ResetPrice());
	});
	OnClick("ResetUI/True", [this] { OnClickReset(); });
	OnClick("ResetUI/False", [this] { At("ResetUI")->Show(false); });
	for (const char *dialog : {"ResetUI", "Offerings"}) At(dialog)->Show(false);
	// An offering can change level, experience, points and the wall, all of which are drawn by
	// this panel and not by the dialog.
	Find<Offerings>("Offerings")->offered = [this] { Refresh(); };
	Refresh();
}

// An empty purge price means that no purge is due. That one value picks the main button's text,
// the hint and the price list, so the three agree.
void LostLandAltarPanel::Refresh() {
	constexpr int PercentAPurge = 2;
	const LostLandAltars &altar = Land().lostLandAltars;
	Costs purge = LostLandModule::PurgePrice();
	SetText("Level", Word(LevelText) + Format("{0}/{1}", altar.Lv, LostLandModule::NextWall()));
	SetText("Experience",
	        LostLandModule::AltarIsAtTop()
	            ? Word(Words::AtHighestLevel)
	            : Word(Experience) + Format("{0}/{1}", altar.Exp, LostLandModule::GetAltarLvUpExp(altar.Lv)));
	// The bonus is two percent for each count in UnLockTimes: 3 gives 6.
	SetText("Might", Word(Might) + AsText(altar.UnLockTimes) + "\n" +
	                     Format(Word(MoreOfSpoils), altar.UnLockTimes * PercentAPurge));
	SetText("Points", Word(PointsLeft) + AsText(altar.AltarsPoint));
	SetText("Main/Text", Word(purge.empty() ? Offering : Purge));
	ShowAsReady(At("Main"), !LostLandModule::AltarIsAtTop());
	ShowAsReady(At("Reset"), LostLandModule::HasSpentPoints());
	SetText("Hint", purge.empty() ? "" : Word(AtAWall));
	Find<CostList>("Purge")->Show(purge);
	// A share of zero counts as false and gives the dark tint; with a share above it the picture
	// has its plain colour.
	Find<Image>("Artifact")->color = CarriedShare() ? Color() : Color::Hex(0x3D3D3D80, true);
	SetText("View/Text", Word(Carried) + Word(Words::Colon) + AsText(CarriedShare()) + "%");
	ShowAttributes();
}

// Throws the old rows away and clones one for each attribute type in the rules. Without a rules
// row the list stays empty.
void LostLandAltarPanel::ShowAttributes() {
	Util::RemoveChildren(At("Attributes/Viewport/Content"));
	auto *rules = LostLandModule::AltarRules();
	for (int i = 0; rules && i < rules->attribute_type().size(); i++) {
		int attribute = rules->attribute_type()[i];
		NodeRef row = Util::CloneObj(At("Item"), At("Attributes/Viewport/Content"));
		row->name = AsText(i);
		row->Find<Text>("Name")->text =
		    NameOf(attribute) + Word(Words::Colon) + AsText(LostLandModule::GetAltarAdd(attribute));
		// The attribute is captured by value, as the loop variable is gone by the time of the
		// click.
		row->Find<Button>("Add")->click.Set([this, attribute] { OnClickAttribute(attribute); });
		ShowAsReady(row->At("Add"), Land().lostLandAltars.AltarsPoint > 0);
	}
}

// One button does two things. A purge that is due comes before the check for the top and before
// any offering, in line with the text that Refresh puts on the button.
void LostLandAltarPanel::OnClickMain() {
	if (!LostLandModule::PurgePrice().empty()) {
		// Read before Purging changes the level, since TellRise needs the old one to compare with.
		int before = Land().lostLandAltars.Lv;
		if (!LostLandModule::Purging()) return Toast(Costs::NotEnough);
		LostLandModule::TellRise(before);
		Toast(Purged);
		return Refresh();
	}
	if (LostLandModule::AltarIsAtTop()) return Toast(AtTheTop);
	At("Offerings")->Show(true);
}

// SpendPoint has the last word on whether a point is left; the look of the button is only a hint.
// The message names what one point adds, not the new total.
void LostLandAltarPanel::OnClickAttribute(int attribute) {
	if (!LostLandModule::SpendPoint(attribute)) return Toast(NoPoints);
	Toast(NameOf(attribute) + " + " + AsText(LostLandModule::GetAltarAttributePara(attribute)));
	Refresh();
}

// When the price can't be paid the dialog stays open with the price in view, and nothing is
// redrawn.
void LostLandAltarPanel::OnClickReset() {
	if (!LostLandModule::ResetAltarPoint()) return Toast(Costs::NotEnough);
	Toast(PointsBack);
	At("ResetUI")->Show(false);
	Refresh();
}

/// How much of the bonuses an artifact carries out of the Lost Land, in percent.
float LostLandAltarPanel::CarriedShare() const {
	// The effect number under which the artifact module is asked for the share. The result is
	// capped, so 120 would count as 90.
	constexpr int CarriesBonuses = 27;
	constexpr float Most = 90;
	return std::min(ArtifactModule::GetArtifactAddPara(CarriesBonuses, 0, 0, 1), Most);
}

// Lists just those attributes that the rules allow out of the Lost Land. With a share of 45 and an
// altar bonus of 200, the line shows 45 / 100 * 200 = 90.
void LostLandAltarPanel::ShowCarried() {
	auto *rules = LostLandModule::AltarRules();
	if (!rules) return;
	std::string text = Format(Word(CarriedShares), CarriedShare()) + "\n";
	for (int attribute : rules->attribute_canbe_taken_away())
		text += "\n" + NameOf(attribute) + Word(Words::Colon) +
		        Fixed(CarriedShare() / 100 * LostLandModule::GetAltarAdd(attribute), 2);
	if (auto note = Open<SmallHintPanel>())
		note->Init_2(Word(Carried), text, Word(Words::Confirm), "", {}, Align::MiddleLeft);
}
