#pragma once

#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/local_mail.h"

/// Makes a hero in the first slot and enters the game with him. He is told of no letter that came with the game, unless
/// it is unread.
inline void EnterNewGame(bool skipsTutorial = true, bool isUnread = false) {
	if (!isUnread)
		for (const CSV::local_mail &letter : CSV::local_mail::ms_table)
			FileSaveData::Me->GSystem.receiveLocalMailList.push_back(letter.id());
	FileSaveData::Me->FileList[0] = "new";
	PlayerData::Clear();
	Hero::CreateHero(0, 1, "Ann");
	EnterGameModule::CreateGame();
	if (GuidePanel::Me && skipsTutorial) GuidePanel::Me->OnClickPass();
}
