/*
 * Fills the dialog about one home building with its icon, description, yield and attributes. The
 * bag building shares the layout with the others: where they list products, it shows the share of
 * goods at risk, and `isBag` picks the wording. Init ends in InitAttrib, which refills the
 * building before it prints the life, so the record passed in is worked on and not just read.
 */
#include "game/home/invasion/map/HomeBuildPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/costs/ItemList.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/Records.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_device.h"

#include <cmath>

COMPONENT_NAME(HomeBuildPanel)

using namespace InvasionTexts;

namespace {
enum {
	// Entries without a number follow the one before: LosesMore is 1746, Protects 1749 and
	// ShareAtRisk 1750. An entry put in between would shift them to other texts.
	ProducesLess = 1745,
	LosesMore,
	Produces = 1748,
	Protects,
	ShareAtRisk,
	NeverAnyLoss = 2238,
	FirstHelp = 5906,
	BagIsSafe = 19400
};
} // namespace

void HomeBuildPanel::Created() {
	InvasionDialog::Created();
	OnClick("HintUI/Button", [this] { At("HintUI")->Show(false); });
	OnClick("TrueBtn", [this] {
		At("HintUI")->Show(true);
		// Three paragraphs: 5906, 5907 and then 5908 while the bag is at risk, or BagIsSafe when
		// it is not.
		SetText("HintUI/Desc", Join({Word(FirstHelp), Word(FirstHelp + 1),
		                             Word(HomeInvasionModule::BagIsAtRisk() ? FirstHelp + 2 : int(BagIsSafe))},
		                            "\n\n"));
	});
}

// An ID without a table row leaves the dialog as it was.
void HomeBuildPanel::Init(HomeBuildInfo &h) {
	constexpr int Production = 12;
	auto *row = CSV::animal_attack_device::Get(h.ID);
	if (!row) return;
	bool isBag = row->device_type() == InvasionRecords::BagBuilding;
	// Each count is raised by the effects for this building and cut to a whole number, so the list
	// shows the yield with bonuses and not the bare table value.
	Records<PropInfo> products;
	for (auto [type, id, count] :
	     Costs::Of(row->product_material_type(), row->product_material_id(), row->product_material_num()))
		products.push_back(
		    PropModule::CreatProp(type, id, Truncate(CommonEffectModule::Raised(float(count), Production, h.ID, 0))));
	SetText("Title", DescFormat::GetDesc(row->name()));
	Find<Image>("Icon")->sprite = LoadSprite::GetHomeBuild(row->res_id());
	// Only the bag can be safe; other buildings always get a red warning line.
	bool isSafe = isBag && !HomeInvasionModule::BagIsAtRisk();
	SetText("Desc", DescFormat::GetDesc(row->desc()) + "\n" +
	                    (isSafe ? Word(NeverAnyLoss) : InRed(Word(isBag ? LosesMore : ProducesLess))));
	SetText("T2", Word(isBag ? Protects : Produces));
	float share = isSafe ? 0 : HomeInvasionModule::GetHomeBuildLostPara(h);
	// The share is a fraction: 0.25 is shown as 25. A safe bag shows 0 without asking for its
	// loss.
	SetText("OutPut", isBag ? Format(Word(ShareAtRisk), std::lround(share * 100)) : Listed(products));
	InitAttrib(h);
}

void HomeBuildPanel::InitAttrib(HomeBuildInfo &h) {
	// Has to come before MaxHp is read below. The life line prints MaxHp on both sides and a fixed
	// 100%, which fits only a refilled building.
	HomeBuildModule::Refill(h);
	std::vector lines{AttributeLine(Attributes::Hp, Format("{0}/{0}", Truncate(h.MaxHp)) + InBrackets("100%"))};
	// Both ends are included, with one line for each defence attribute.
	for (int id = Attributes::FirstDefence; id <= Attributes::LastDefence; id++)
		lines.push_back(AttributeLine(id, AsText(HomeBuildModule::GetBuildAttrib(h, id))));
	ShowLines(At("Attrib"), lines);
}
