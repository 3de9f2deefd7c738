/*
 * Gathers who a player is into a small record and writes it into the named nodes of the card. The
 * record comes from the save or from an entry of a rank list, and showing it doesn't depend on
 * which. Drawing the head needs no card, so other panels can use it on icons of their own.
 */
#include "game/fight/snapshots/PlayerCard.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/HeroName.h"

COMPONENT_NAME(PlayerCard)

PlayerCard::Player PlayerCard::Own() {
	// Only the head copes with a game not yet entered; name and power need the save to be loaded.
	Player player = OwnHead();
	const std::string &inRankings = FileSaveData::Me->ThisBossOfWorld->MyName;
	// The nickname stands in as long as the rankings hold no name.
	player.name = NameInLanguage(inRankings.empty() ? PlayerData::GetHero()->nickName : inRankings);
	player.power = CombatPower::GetAllCombat();
	return player;
}

PlayerCard::Player PlayerCard::OwnHead() {
	if (!MainApp::Me || !MainApp::Me->isIntoGame) return {};
	return {PlayerData::GetHero()->ID, PlayerData::Me->THisSkinInfo->HeroHeadFrameID};
}

PlayerCard::Player PlayerCard::HeadOf(const Json &entry) {
	Player player;
	const Json &head = entry["head"];
	// Without a "head" the default picture, 10, stays.
	player.head = head["head"].Int(player.head);
	player.frame = head["headRing"].Int();
	return player;
}

void PlayerCard::ShowHead(NodeRef icon, const Player &player) {
	// 0 and negative heads also fall back on 10.
	icon->Get<Image>()->sprite = LoadSprite::GetRoleHeadSquare(player.head > 0 ? player.head : Player().head);
	const Sprite *frame = player.frame > 0 ? LoadSprite::GetHeadFrame(player.frame) : nullptr;
	icon->Find<Image>("Image")->sprite = frame;
	// Set either way, so an icon used again for somebody without a frame loses the earlier one.
	icon->At("Image")->Show(frame != nullptr);
}

void PlayerCard::Show(const Player &player) {
	ShowHead(At("PlayerInfo/Icon"), player);
	SetText("PlayerInfo/Name", player.name);
	SetText("PlayerInfo/FightNum", Format("{0}{1}{2}", Word(Words::Strength), Word(Words::Colon), player.power));
}

void PlayerCard::ShowStanding(const std::string &rank, const std::string &score) {
	for (auto [path, text] : {std::pair("RankInfo/Rank", &rank), {"RankInfo/Integral", &score}}) {
		At(path)->Show(!text->empty());
		SetText(path, *text);
	}
}

std::string PlayerCard::RankText(int rank) {
	// Ranks count from 1; 0 and below mean unranked.
	return Word(Words::Rank) + (rank < 1 ? Word(Words::NotRanked) : AsText(rank));
}
std::string PlayerCard::ScoreText(int score) { return Word(Words::ScoreIs) + AsText(score); }
