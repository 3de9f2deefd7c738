/*
 * Takes the team from the marker's name once, then compares its record in every frame with the
 * numbers last shown, and redraws text and picture only on a change. The same step sets the
 * capture mark and, for one event, a hint picture and a story.
 */
#include "game/world/scenes/herds/MonsterSignsShow.h"

#include "game/app/text/DescFormat.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "game/world/scenes/herds/HerdEvents.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/monster_def.h"
#include "tables/monster_grow.h"

#include <algorithm>

using namespace WorldRecords;

COMPONENT_NAME(MonsterSignsShow)

void MonsterSignsShow::Created() {
	team = HerdTeam::OfTeamMarker(*node);
	MaxNum = Monster::MonsterMaxNum(team.MonsterID);
	if (auto *growth = CSV::monster_grow::Find(team.MonsterID)) ImagePara = growth->monster_team_pic_para();
	captureTrans = At("Capture");
	ShowName();
	UpdateMonsterNum();
}

void MonsterSignsShow::ShowName() {
	if (auto *monster = CSV::monster_def::Find(team.MonsterID))
		SetText("Name", DescFormat::GetDesc(monster->monster_name()));
}

void MonsterSignsShow::UpdateMonsterNum() {
	const RaceModelInfo *now = team.Team();
	// A team whose record is gone keeps its last numbers and size.
	if (!now || (now->Num == shownNum && now->MaxNum == shownMaxNum)) return;
	shownNum = now->Num;
	shownMaxNum = now->MaxNum;
	SetText("Num", Format("{0}/{1}", shownNum, shownMaxNum));
	float share = MaxNum > 0 ? float(shownNum) / float(MaxNum) : 1;
	// With a herd maximum of 40 and ImagePara 0.25, a team of 10 has the share 0.25 and the scale
	// 0.25 / 0.5 = 0.5; a team of 40 gets 1 / 1.25 = 0.8.
	float scale = share > 0 ? share / (std::max(ImagePara, 0.0f) + share) : 0;
	At("Image")->scale = {scale, scale, scale};
}

void MonsterSignsShow::Frame() {
	constexpr int RabbitStory = 20034;
	UpdateMonsterNum();
	captureTrans->Show(HerdCapture::Takes(team.MonsterID));
	if (team.EventID != HerdEvents::GiantRabbit || HerdCapture::IsArmed()) return;
	At("Name/Image")->Show(!Has(Happened().ClickEvents, HerdEvents::GiantRabbit));
	ArrivalPlots::TellAfterWaterClue(RabbitStory, HintPlotType::巨兔);
}
