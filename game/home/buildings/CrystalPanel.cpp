/*
 * Fills the crystal's screen with its picture and its attributes, and sets its life to the full
 * each time it is shown. Init works in a fixed order: the base accepts the building, the
 * attributes are set, the life is taken from them, and then the rows are written. A step taken on
 * the strip leads through Init again.
 */
#include "game/home/buildings/CrystalPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"
#include "tables/role_def.h"

COMPONENT_NAME(CrystalPanel)

namespace {

enum { Crystal = 139, FirstHint = 140, FirstHelp = 142, Details = 145 };

} // namespace

void CrystalPanel::Created() {
	BuildingPanel::Created();
	SetText("Center/Left/Text", Word(Crystal));
	SetText("Center/Right/Hint", Word(FirstHint) + "\n\n" + Word(FirstHint + 1));
	SetText("Center/Right/Detailed/Text", Word(Details));
	SetText("HintUI/Title", Word(Details));
	SetText("HintUI/Desc", Join({Word(FirstHelp), Word(FirstHelp + 1), Word(FirstHelp + 2)}, "\n\n"));
	SetText("HintUI/Button/Text", Word(Words::OK));
	OnClick("Center/Right/Detailed", [this] { At("HintUI")->Show(true); });
	OnClick("HintUI/Button", [this] { At("HintUI")->Show(false); });
}

void CrystalPanel::Init(FunctionBuild *info) {
	if (!ShowBuilding(info)) return;
	BuildGenerate::RetSetBuidAttrib(info);
	// Has to follow the call above, because for the crystal the capacity is read from its Hp
	// attribute.
	info->Durable = Truncate(BuildingWork::Capacity(*info));
	auto picture = Find<Image>("Center/Left/Image");
	picture->sprite = LoadSprite::GetDevice(Device().res_id());
	picture->NativeSize();
	ShowAttributes();
}

void CrystalPanel::ShowAttributes() {
	using namespace Attributes;
	auto value = [this](int id) { return BuildGenerate::GetBuildAttrib(ThisBuild.get(), id); };
	// Durability and condition both rest on the truncated capacity, so a life of 600.7 shows as
	// 600/600 and 100.00%, not a little less.
	std::vector<std::string> rows{
	    AttributeLine(Hp, Format("{0}/{1}{2}{3}%{4}", ThisBuild->Durable, Truncate(value(Hp)), Word(Words::OpenBracket),
	                             Fixed(BuildingWork::Condition(*ThisBuild) * 100, 2), Word(Words::CloseBracket)))};
	// The ids from FirstAttack to LastDefence are walked as one unbroken run, so an id put between
	// them gets a row here too.
	for (int id = FirstAttack; id <= LastDefence; id++) rows.push_back(AttributeLine(id, AsText(Truncate(value(id)))));
	rows.push_back(AttributeLine(AttackSpeed, AsText(value(AttackSpeed))));
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	rows.push_back(HomeAttackLine(role ? role->home_attack_type() : 0, value(HomeVision)));
	// The nodes are numbered from 1 in the order of the rows: life goes to 1 and the first attack
	// to 2. Each new row needs a node of its own.
	for (int i = 0; i < int(rows.size()); i++) SetText(Format("Center/Right/Attrib/{0}", i + 1), rows[i]);
}
