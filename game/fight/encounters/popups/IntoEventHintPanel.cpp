/*
 * Holds the details of a fight until the player agrees, then hands them to the fight's screen and
 * closes the panels that led there.
 */
#include "game/fight/encounters/popups/IntoEventHintPanel.h"

#include "game/fight/encounters/FightEventPanel.h"

COMPONENT_NAME(IntoEventHintPanel)

void IntoEventHintPanel::Created() {
	OnClick("True", &IntoEventHintPanel::OnClickTrue);
	OnClick("False", [this] { LoadPanel::ClosePanel(node); });
}

void IntoEventHintPanel::Init(int EventID, std::shared_ptr<MonsterInfo> info, int FightNum, bool IsCryptMonster,
                              bool IsRescoureMonster, FightType fightType) {
	// The number of fights stands behind the two flags here, unlike in the parameters.
	request = {EventID, std::move(info), IsCryptMonster, IsRescoureMonster, FightNum, fightType};
}

void IntoEventHintPanel::OnClickTrue() {
	if (auto fight = Open<FightEventPanel>())
		fight->Init(request.eventID, request.monster, request.isOfCrypt, request.isResource, request.times,
		            request.type);
	// Comes last, since the request lives in this panel.
	for (const char *panel : {"IntoEventHintPanel", "SkillSetPanel", "MonsterCryptPanel", "LostLandBossPanel"})
		LoadPanel::ClosePanel(panel);
}
