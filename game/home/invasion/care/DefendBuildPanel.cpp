/*
 * Shows a placed defence building with its attributes, reach and prices, and repairs it or tears
 * it down. Init has to come first, as it stores the building that the other methods use unchecked.
 * A repair keeps the dialog open, draws the prices again and may go on to offer the repair of the
 * rest. A demolition closes the dialog and redraws the home panel if there is one.
 */
#include "game/home/invasion/care/DefendBuildPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/care/TreatPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/building_def.h"

COMPONENT_NAME(DefendBuildPanel)
SCREEN(DefendBuildPanel, .world = InvasionRecords::HoldRun)

using namespace InvasionTexts;

namespace {
enum {
	NeedsNoRepair = 130,
	Range = 138,
	Durability = 361,
	TornDown,
	Repaired,
	BlastRadius = 1825,
	RatherTakeBack = 13540,
	RatherRepair = 21060
};
} // namespace

void DefendBuildPanel::Init(std::shared_ptr<DefenseBuild> DefendBuild) {
	ThisBuild = std::move(DefendBuild);
	// Has to come before the texts and prices, which are drawn from the building's life.
	DefendBuildModule::ResetBuildHp(); // a skill may have been raised during an attack
	OnClick("Destory/Button", &DefendBuildPanel::OnClickDesctory);
	OnClick("Repair/Button", &DefendBuildPanel::OnClickRepair);
	InitBuildInfoDesc();
	InitPrices();
}

void DefendBuildPanel::InitBuildInfoDesc() {
	auto *row = CSV::building_def::Get(ThisBuild->ID);
	// Without a row the description is left as it is, while Init still fills in the prices.
	if (!row) return;
	auto value = [row](int id) { return DefendBuildModule::GetDefendBuildAttrib(row->id(), id); };
	std::vector<std::string> lines;
	auto add = [&](int id) { lines.push_back(AttributeLine(id, value(id))); };
	add(Attributes::Hp);
	add(Attributes::AttackSpeed);
	// Attacks and defences are paired by their offset, so each attack is followed by the defence
	// of the same kind. This needs both ranges of ids to run in the same order.
	for (int kind = 0; kind <= Attributes::LastAttack - Attributes::FirstAttack; kind++) {
		add(Attributes::FirstAttack + kind);
		add(Attributes::FirstDefence + kind);
	}
	ShowLines(At("Attrib"), lines);

	// A sample with nothing but the id receives the buff, so asking about the explosion leaves the
	// placed building untouched.
	DefenseBuild sample{.ID = row->id()};
	DefendBuildModule::InitDefendBuff(sample);
	std::string reach = AttackType(row->home_attack_type()) + Punctuation::Comma() + Word(Range) + Word(Words::Colon) +
	                    AsText(value(Attributes::HomeVision));
	if (sample.defendBuff.IsCanExplosion)
		reach += Punctuation::Comma() + Word(BlastRadius) + AsText(sample.defendBuff.BlastRadius());
	SetText("Reach", reach);
	SetText("Title", DescFormat::GetDesc(row->building_name()));
	SetText("Desc", DescFormat::GetDesc(row->function_desc()));
	Find<Image>("Icon")->sprite = LoadSprite::GetBuildElement(row->res_id());
}

void DefendBuildPanel::InitPrices() {
	SetText("Destory/Num", AsText(Truncate(DefendBuildModule::DestroyGold(*ThisBuild))) + Word(Words::GoldUnit));
	// The price is fixed at this call, while the gold is read whenever the text is made, so the
	// red can go once there is enough. A changed price needs another call of InitPrices.
	Uncovered::Keep(Find<Text>("Repair/Num"), [price = DefendBuildModule::GetRepairNeedGold(*ThisBuild)] {
		if (price == 0) return Word(NeedsNoRepair);
		std::string gold = AsText(price) + Word(Words::GoldUnit);
		return BackpackModule::GetPropNum(Items::Gold) < price ? InRed(gold) : gold;
	});
	ShowAsReady(At("Repair/Button"), DefendBuildModule::GetRepairNeedGold(*ThisBuild) > 0);
	SetText("State", Word(Durability) + Life(ThisBuild->Hp, ThisBuild->MaxHp));
}

/// Between runs one can be taken back whole, if need be after a repair, which only the list at the side offers.
void DefendBuildPanel::OnClickDesctory() {
	// During a run the question is left out and the building goes at once. The same happens if the
	// question does not open.
	auto question = InvasionRecords::IsRunning() ? Ref<SmallHintPanel>() : Open<SmallHintPanel>();
	if (!question) return TearDown();
	int instead = ThisBuild->Hp < ThisBuild->MaxHp ? RatherRepair : RatherTakeBack;
	question->Init(Word(Words::Note), Format(Word(instead), Truncate(DefendBuildModule::DestroyGold(*ThisBuild))),
	               [self = Ref(this)] {
		               // The answer may come after this dialog has gone, hence the test.
		               if (self) self->TearDown();
	               });
}

void DefendBuildPanel::TearDown() {
	// The demolition happens inside this line; the toast shows what it returns.
	Toast(Format(Word(TornDown), DefendBuildModule::Demolish(*ThisBuild)));
	OnClose();
	if (HomePanel::Me) HomePanel::Me->Redraw();
}

void DefendBuildPanel::OnClickRepair() {
	// Asked anew, because the building may have changed since the prices were drawn.
	int price = DefendBuildModule::GetRepairNeedGold(*ThisBuild);
	if (price == 0) return Toast(NeedsNoRepair);
	if (BackpackModule::GetPropNum(Items::Gold) < price) return Toast(Words::NotEnoughGold);
	Hero::ChangeGold(-price);
	// Must precede InitPrices, which would otherwise draw the price of the damaged building again.
	ThisBuild->Hp = ThisBuild->MaxHp;
	Toast(Repaired);
	InitPrices();
	// Nothing more is offered unless some building still needs a repair.
	if (!DefendBuildModule::IsHaveRepairBuild()) return;
	if (auto offer = Open<TreatPanel>()) offer->Init(TreatType::防御塔);
}
