/*
 * Fetches texts of the word table by row number. Callers pass one of the constants to `Word`,
 * which hands the number to DescFormat and returns the text. The constants are plain ints, so the
 * compiler cannot tell a wrong row from a right one: if a row of the table moves, its constant has
 * to move with it.
 */
#pragma once

#include "game/app/text/DescFormat.h"

/// A row of the word table in the player's language: `Word(Words::Confirm)`.
inline std::string Word(int id) { return DescFormat::GetWorldStockDesc(id); }

/// Rows of the word table that many screens show. A text of one screen has its name in that screen's file.
namespace Words {
// The constants stand in ascending order of their rows. Keeping new ones in order shows at once
// whether a row already has a name.
constexpr int Fight = 17;
constexpr int Victory = 25;
constexpr int Food = 29;
constexpr int Colon = 45;
// The brackets are two rows, so a caller has to fetch both and put its text between them.
constexpr int OpenBracket = 49;
constexpr int CloseBracket = 50;
constexpr int Count = 100;
constexpr int OK = 106;
constexpr int Confirm = 111;
constexpr int Cancel = 112;
// A row like the others, not a mark for "no word": `Word(Words::None)` looks up row 147.
constexpr int None = 147;
constexpr int MayYield = 163;
constexpr int Enter = 166;
constexpr int GoThere = 167;
constexpr int Materials = 220;
constexpr int Kind = 221;
constexpr int Exchange = 222;
constexpr int NotEnough = 271;
constexpr int YouGetThese = 341;
constexpr int NoneToPlace = 355;
constexpr int GoldUnit = 360;
constexpr int NotRanked = 399;
constexpr int Rankings = 401;
constexpr int Help = 402;
constexpr int Buy = 404;
constexpr int Times = 413; ///< between a name and its count
constexpr int Claim = 444;
constexpr int BuyThisFor = 445;
constexpr int YuanUnit = 446;
constexpr int DiamondsUnit = 447;
constexpr int BoughtAll = 449;
constexpr int NotEnoughDiamonds = 456;
constexpr int NotEnoughGold = 457;
constexpr int ToTheShop = 464;
constexpr int Skip = 480;
constexpr int NoNetwork = 498;
constexpr int IsMet = 544;
constexpr int IsNotMet = 545;
constexpr int BoughtThese = 562;
constexpr int NoLimit = 581;
constexpr int Bought = 594;
constexpr int YouReceived = 605; ///< above rewards
// A row apart from NoLimit: changing the text of 659 leaves that of 581 as it was.
constexpr int Unlimited = 659;
constexpr int Note = 689;   ///< the title of a dialog that has no other
// `Word` passes on the row number alone and no value for {0}, so filling it is left to the caller.
constexpr int YouGet = 693; ///< {0} is what
constexpr int Unlock = 741;
constexpr int Strengthening = 743;
constexpr int Locked = 758;
constexpr int Unlocked = 770;
constexpr int TimeLeft = 984;
constexpr int NoTriesLeft = 1032;
constexpr int Leave = 1057;
constexpr int Done = 1100;
constexpr int Trade = 1132;
constexpr int RewardsInside = 1169;
constexpr int AtHighestLevel = 1194;
constexpr int ErrorCode = 1213;
constexpr int LoginFailed = 1222;
constexpr int OneMoment = 1294;
constexpr int Rewards = 1299;
constexpr int Rank = 1305;
constexpr int TriesLeft = 1307;
constexpr int MoreTries = 1308;
constexpr int MyPlaceIs = 1321;
constexpr int ScoreIs = 1322;
constexpr int Claimed = 1378;
constexpr int NobodyFights = 1441;
constexpr int ConditionsNotMet = 1717;
constexpr int TopLevel = 1761;
constexpr int AfreshIn = 1808;
constexpr int ArmourIsBroken = 2098;
constexpr int Start = 2158;
constexpr int TooMany = 2211;
constexpr int Level = 2286;
constexpr int Spoils = 2295;
constexpr int AfterVictory = 2301;
constexpr int NextStage = 2334;
constexpr int Reset = 2390;
constexpr int LookWhatYouGot = 2476;
constexpr int Weight = 2512;
constexpr int InTheBag = 2520;
constexpr int Strength = 2596;
constexpr int Revive = 2750;
constexpr int UntilJune = 3219;
constexpr int NotVerified = 3260;
constexpr int NoAnswer = 3277;
constexpr int SoldOut = 6308;
} // namespace Words
