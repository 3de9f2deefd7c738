/*
 * Chooses the picture for whatever a screen wants to show. Most pictures come through constant Art
 * objects, which pair a folder with the words to log and with what a missing picture gives.
 * Calling such an object like a function turns the number or text into a Name, and that name picks
 * the picture in the folder. Where a table row, a type code or the present hero has a say, a real
 * function stands instead. The Art objects never change, so they can be asked in any order.
 */
#pragma once

#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>

/// A folder of the game's art, from which a name or number chooses a picture: `LoadSprite::GetBoxIcon(5)`. A missing
/// one is logged and shows as a tile with its name, but for folders that screens ask whether they have a picture:
/// these give none.
class Art {
public:
	/// A number stands for its decimal text.
	struct Name {
		// Implicit like its neighbours, so that GetBoxIcon(5) needs no cast. 5 and "5" ask for the
		// same picture. A literal 0 comes here as well and is not taken for a null pointer,
		// because int is the closer match.
		Name(int number);
		// The text is copied, so the view may point into something that is gone after the call.
		Name(std::string_view name) : text(name) {}
		// Needed although a string turns into a view by itself: the language makes only one such
		// conversion unasked, and the step to Name already is that one.
		Name(const std::string &name) : text(name) {}
		// Lets literals be passed directly, for the same reason. The pointer must not be null,
		// since a std::string is built from it.
		Name(const char *name) : text(name) {}
		std::string text;
	};
	// A pointer that is not null, so a folder that is given it does not fall back to the default
	// message.
	static constexpr const char *Silent = "";
	// What a missing picture gives. Tile is the default; whoever calls a folder with None has to
	// test the result before drawing it.
	enum Otherwise { Tile, None };

	/// `message` is what is logged before the name; without one it is the folder and "未查找到图片".
	constexpr Art(const char *folder, const char *message = nullptr, Otherwise otherwise = Tile)
	    : folder(folder), message(message), otherwise(otherwise) {}
	// Const, because the folders in LoadSprite are constexpr objects and can call nothing else. A
	// Name made for the call lives until the end of the calling statement.
	const Sprite *operator()(const Name &name) const;

private:
	// Only the pointers are kept, not the characters. Pass literals, or text that lives as long as
	// the object. This is also what lets a folder be built at compile time.
	const char *folder, *message;
	Otherwise otherwise;
};

/// Every picture that the game shows, by what it shows. Screens ask here and build no paths themselves.
class LoadSprite {
	// Short forms for the long list below. They are private, so other code writes Art::Silent and
	// Art::None.
	static constexpr auto Silent = Art::Silent;
	static constexpr auto None = Art::None;

public:
	/// The icon of any item, by its type code and id. `para` is the star of a forever equipment, -1 when the id is one
	/// of its drops.
	static const Sprite *GetMaterialSprite(int MaterialType, int MaterialID, int para = -1);

	// By the row of a table, which names the picture.
	static const Sprite *Getitem(int id);
	static const Sprite *Getfood(int id);
	static const Sprite *Getdrug(int id);
	// Takes the id of a row, whereas GetequipmentByResId takes the name or number of the picture
	// itself. The same number may therefore lead to two different pictures.
	static const Sprite *Getequipment(int id);
	static const Sprite *GetRiddle(int id);
	static const Sprite *GetRiddlePic(int id);
	static const Sprite *GetSystemMallDiamondDef(int id);
	static const Sprite *GetSystemMallDiamondDefPic(int id);

	// Takes the picture's name as it is, while the overload with an int goes through a table row.
	// So GetRiddlePic(5) and GetRiddlePic("5") may differ, which they never do for an Art. Both
	// have to be functions, because an Art object cannot share its name with an overload.
	static const Sprite *GetRiddlePic(std::string_view name);
	static const Sprite *GetRecommendImage(int index);
	static const Sprite *GetRecommendImage(std::string_view name);
	static const Sprite *GetSalvageImage(int salvageID, int type);
	/// As the present hero looks in it.
	static const Sprite *GetRoleSkinIcon(int spriteID);

	// From here on each entry reads: folder, message, what a missing picture gives. Static
	// constexpr members are inline, so this line is the whole definition and no source file has to
	// repeat it. A new folder needs one more entry and nothing else in this class.
	static constexpr Art GetAccumulatedRechargeImage{"AccumulatedRecharge", Silent};
	static constexpr Art GetAdOwl{"AdOwl"};
	static constexpr Art GetArcaneWeaponIcon{"ArcaneWeapon", Silent};
	static constexpr Art GetArmorComponents{"ArmorComponents", Silent};
	static constexpr Art GetArmorSuit{"ArmorSuit", Silent};
	// The string decides where the picture is sought, not the member's name. Whoever renames a
	// folder of the art changes the string here, and the screens that call the member stay as they
	// are.
	static constexpr Art GetArtifactBoxPic{"AritfactBox"};
	static constexpr Art GetArtifactChipIcon{"ArtifactChipIcon"};
	static constexpr Art GetArtifactIcon{"ArtifactIcon"};
	static constexpr Art GetArtifactPic{"ArtifactPic"};
	// Reads WorldBossIcon, despite the other order of words in the member's name. GetWorldBossPic
	// has a folder of its own.
	static constexpr Art GetBossOfWorldIcon{"WorldBossIcon"};
	static constexpr Art GetBossPicture{"BossPicture"};
	static constexpr Art GetBoxDebris{"BoxDebris"};
	static constexpr Art GetBoxIcon{"BoxIcon"};
	static constexpr Art GetBuildElement{"BuildElement"};
	static constexpr Art GetBuildIcon{"BuildIcon"};
	static constexpr Art GetBullet{"Bullet"};
	static constexpr Art GetCodexUIRes{"CodexUI", Silent};
	static constexpr Art GetCommen{"Commen"};
	// A message replaces the default one altogether, so it brings its own words and its own colon.
	// The picture's name follows it in the log.
	static constexpr Art GetCurrencyPic{"CurrencyPic", "ImagePref/CurrencyPic未查找到图片:"};
	// GetDailyBuffSamllBG logs the same words. A line in the log gives the picture's name, but not
	// whether it was sought under "normal" or under "small".
	static constexpr Art GetDailyBuffBG{"DailyBuff/DailyBuffBG/normal", "DailyBuffBG未查找到图片"};
	static constexpr Art GetDailyBuffIcon{"DailyBuff/icon", "DailyBuff/Icon未查找到图片"};
	static constexpr Art GetDailyBuffSamllBG{"DailyBuff/DailyBuffBG/small", "DailyBuffBG未查找到图片"};
	static constexpr Art GetDamageTypeIcon{"DamageType", Silent};
	static constexpr Art GetDayAndWeekTaskRes{"DayAndWeekTask", Silent};
	static constexpr Art GetDebrisCollect{"DebrisCollect"};
	static constexpr Art GetDevice{"Device_def"};
	static constexpr Art GetDeviceIcon{"Device_icon"};
	static constexpr Art GetDeviceSkin{"DeviceSkin"};
	static constexpr Art GetDeviceSkinIcon{"DeviceSkinIcon"};
	static constexpr Art GetDiamonds{"Diamonds"};
	static constexpr Art GetequipmentByResId{"equipment"};
	static constexpr Art GetEquipPic{"EquipPic", Silent};
	static constexpr Art GetEventBG{"EventBG", Silent};
	static constexpr Art GetExdangeredBox{"NewFight/ExdangeredBox", Silent};
	static constexpr Art GetExplosiveEffect{"HomeInvasion/ExplosiveEffect", Silent};
	static constexpr Art GetFestivalRes{"Festival", Silent};
	static constexpr Art GetForeverEquipIcon{"ForeverEquipIcon"};
	static constexpr Art GetFormation{"Formation"};
	// GetUnitFunctionIcon reads this folder too and differs only in its message, so a picture
	// changed here changes for the callers of both.
	static constexpr Art GetFunctionIcon{"FunctionIcon"};
	static constexpr Art GetGiddiness{"NewFight/Giddiness", Silent};
	static constexpr Art GetGiftPackShopIcon{"GiftPack"};
	static constexpr Art GetHandymanEquipIcon{"HandymanEquipIcon"};
	static constexpr Art GetHandymanIcon{"HandymanIcon"};
	static constexpr Art GetHandymanPic{"HandymanPic"};
	// The null keeps the default message and is written out only to reach the third argument. A
	// missing frame gives no tile, so the result must be tested.
	static constexpr Art GetHeadFrame{"HeadFrame", nullptr, None};
	// Logs the same words as GetHerbSprite, whose folder is the one above. For such a line in the
	// log, look in both "Herb" and "Herb/Formula".
	static constexpr Art GetHerbFormulaSprite{"Herb/Formula", "Herb未查找到图片"};
	static constexpr Art GetHerbSprite{"Herb"};
	static constexpr Art Getholiday{"holiday"};
	static constexpr Art GetHolidyMallPicRes{"HolidyMall/Pic", Silent};
	// Reads HandymanMapView, which does not lie below HolidyMall as the folder of
	// GetHolidyMallPicRes does.
	static constexpr Art GetHolidyMapViewRes{"HandymanMapView", Silent};
	static constexpr Art GetHomeBuild{"HomeBuild"};
	static constexpr Art GetHomeEffectIcon{"HomeInvasion/EffectIcon", Silent};
	// Its message equals the default one of GetHomeBuild, and GetHomeInvasionMapView has it too. A
	// line in the log that begins with HomeBuild can thus come from three folders.
	static constexpr Art GetHomeInvasionMap{"HomeInvasion/Map", "HomeBuild未查找到图片"};
	static constexpr Art GetHomeInvasionMapView{"HomeInvasion/MapView", "HomeBuild未查找到图片"};
	static constexpr Art GetHomeNurturesPanel{"HomeNurturesPanel"};
	static constexpr Art GetHomePetStrenghItem{"HomePetStrenghItem", Silent};
	static constexpr Art GetHomeSkill{"HomeSkill", Silent};
	static constexpr Art GetHomeSkin{"HomeSkin"};
	static constexpr Art GetHomeSkinIcon{"HomeSkinIcon"};
	static constexpr Art GetHomeSkinView{"HomeSkinView"};
	static constexpr Art GetHomeTest{"HomeTest"};
	static constexpr Art GetIllustration{"Illustration"};
	static constexpr Art GetIslandsPlunder{"IslandsPlunder", "GetIslandsPlunder未查找到图片"};
	static constexpr Art GetJigsawDebris{"map_chips"};
	static constexpr Art GetLifeBuffIcon{"LifeBuff"};
	static constexpr Art GetLimitShop_NewPic{"LimitShop_New"};
	static constexpr Art GetLookCluesBG{"Puzzle/LookClues/BG", "ImagePref/Puzzle/LookClues/BG未查找到图片"};
	static constexpr Art GetLookCluesClick{"Puzzle/LookClues/Click", "ImagePref/Puzzle/LookClues/Click未查找到图片:"};
	static constexpr Art GetLookCluesClues{"Puzzle/LookClues/Clues", "ImagePref/Puzzle/LookClues/Clues未查找到图片:"};
	static constexpr Art GetLostLandExpIcon{"LostLandExp"};
	static constexpr Art GetLostLandRes{"LostLandRes"};
	static constexpr Art GetLostLandSkill{"LostLandSkill", "GetLostLandSkill未查找到图片"};
	static constexpr Art GetMainPanel{"MainPanel"};
	static constexpr Art GetMap{"Map"};
	static constexpr Art GetMapElement{"MapElement"};
	static constexpr Art GetMapView{"MapView"};
	static constexpr Art GetMazeBG{"Maze/BG", "MazeBG未查找到图片"};
	static constexpr Art GetMazeDoor{"Maze/Door", "Door未查找到图片"};
	static constexpr Art GetMazeWall{"Maze/Wall", "Wall未查找到图片"};
	static constexpr Art GetMiningEventIcon{"MiningEventIcon", Silent};
	static constexpr Art GetMoire{"moire"};
	static constexpr Art GetMonthCardImage{"MonthCard", Silent};
	static constexpr Art GetMuseumIcon{"Museum/Icon", Silent};
	// The folder of GetMuseumIcon lies inside this one. Moving "Museum" therefore means changing
	// both strings.
	static constexpr Art GetMuseumPic{"Museum", Silent};
	static constexpr Art GetNewFightBuffIcon{"NewFight/BuffIcon", Silent};
	static constexpr Art GetNewFightBullet{"NewFight/Bullet", Silent};
	static constexpr Art GetNewFightHeroPic{"NewFight/HeroPic", Silent};
	static constexpr Art GetNewFightSkillIcon{"NewFight/SkillIcon", Silent};
	static constexpr Art GetNewFightSkillPic{"NewFight/SkillPic", Silent};
	static constexpr Art GetNewFightType{"NewFightType", Silent};
	static constexpr Art GetNewFightUnitPic{"NewFight/UnitPic", Silent};
	static constexpr Art GetNewMapBuildImage{"NewMap/BuildPic", Silent};
	static constexpr Art GetNewMapRes{"NewMap", Silent};
	static constexpr Art GetNum{"Num"};
	static constexpr Art GetOptional_box_def{"optional_box_def", Silent};
	static constexpr Art GetOtherDrop{"OtherDrop"};
	// Logs the same words as GetJigsawDebris does by default, though the picture is sought in
	// NewMap/Slate.
	static constexpr Art GetOutMapSlate{"NewMap/Slate", "map_chips未查找到图片"};
	static constexpr Art GetPackageIcon{"PackageIcon"};
	// Message and outcome are independent of each other: this folder has words of its own for the
	// log and still gives no tile.
	static constexpr Art GetPaintPic{"Puzzle/Paint/Pic", "ImagePref/Puzzle/Paint/Pic未查找到图片:", None};
	static constexpr Art GetPartRespond{"PartRespond"};
	static constexpr Art GetPetAIIcon{"PetAIIcon", Silent};
	static constexpr Art GetPetAtkTypeIcon{"PetAtkIcon", Silent};
	// The result itself tells the caller that there is no picture. With Tile in place of None, a
	// test for a missing one would always find something to draw.
	static constexpr Art GetPetCaptureFailAnimation{"PetCapture/Fail", Silent, None};
	static constexpr Art GetPetCaptureSucAnimation{"PetCapture/Success", Silent, None};
	static constexpr Art GetPetPhantoms{"PetPhantoms", Silent};
	static constexpr Art GetPetRaceIcon{"PetRace", Silent, None};
	static constexpr Art GetPetTypeIcon{"PetType", Silent};
	static constexpr Art GetPlotIcon{"PlotIcon"};
	static constexpr Art GetPlotPic{"Plot"};
	static constexpr Art GetPuzzlePicID{"Puzzle/EventPic", "ImagePref/Puzzle/EventPic未查找到图片:"};
	static constexpr Art GetPuzzleRes{"Puzzle"};
	static constexpr Art GetPuzzleTorchesRes{"Puzzle/Torches", Silent};
	static constexpr Art GetRain{"Animation/Rain"};
	static constexpr Art GetRemakeCommon{"RemakeMap/Common", "RemakeMap/Common/未查找到图片"};
	static constexpr Art GetRemakeFunctionIcon{"RemakeMap/FunctionIcon", "RemakeMap/FunctionIcon/未查找到图片"};
	// Here the message is just the folder and a colon, with the name behind it. Several RemakeMap
	// folders follow the same pattern.
	static constexpr Art GetRemakeHerbPic{"Herb/Item", "Herb/Item:"};
	static constexpr Art GetRemakeIllusoryShadow{"RemakeMap/IllusoryShadow", "RemakeMap/IllusoryShadow/未查找到图片"};
	static constexpr Art GetRemakeMapBuild{"RemakeMap/Build", "RemakeMap/Build:"};
	static constexpr Art GetRemakeMapOrnamental{"RemakeMap/Ornamental", "RemakeMap/Ornamental:"};
	static constexpr Art GetRemakeMapRcok{"RemakeMap/Rock", "RemakeMap/Rock:"};
	static constexpr Art GetRemakeSeasonIcon{"RemakeMap/Season", "RemakeMap/Season:"};
	static constexpr Art GetRoleBody{"RoleBody"};
	static constexpr Art GetRoleFunction{"RoleFunction"};
	static constexpr Art GetRoleHeadRound{"RoleHeadRound"};
	static constexpr Art GetRoleHeadSquare{"RoleHeadSquare"};
	// Goes by the name or number alone. GetRoleSkinIcon also depends on the present hero, which is
	// why it is a function and not an Art.
	static constexpr Art GetRoleSkin{"RoleSkin"};
	static constexpr Art GetRoundMonsterPicture{"RoundMonsterPicture", " RoundMonsterPicture未查找到图片"};
	static constexpr Art GetSalvageIcon{"SalvageImage/Icon", Silent};
	static constexpr Art GetShareImage{"ShareImage", Silent};
	static constexpr Art GetShareSmallImage{"ShareSmallImage", Silent};
	static constexpr Art GetSkillAnimation{"SkillEffect"};
	static constexpr Art GetSkillCard{"SkillCard"};
	static constexpr Art GetSkillPassivityIcon{"SkillPassivityIcon"};
	static constexpr Art GetSmallMall{"SmallMall"};
	static constexpr Art GetSmallMap{"SmallMap"};
	static constexpr Art GetSnaresIcon{"SnaresIcon"};
	static constexpr Art GetSnaresPic{"SnaresPic"};
	static constexpr Art GetSnow{"Animation/Snow"};
	static constexpr Art GetSpeciesStateRes{"NewFight/SpeciesState", "SpeciesState未查找到图片"};
	static constexpr Art GetStoryBG{"StoryBG"};
	static constexpr Art GetStoryDebris{"StoryDebris"};
	static constexpr Art GetStrengthBuildImage{"StrengthBuildImage"};
	static constexpr Art GetSubjectsIcon{"SubjectsIcon", Silent};
	static constexpr Art GetSudoku{"Sudoku"};
	static constexpr Art GetSystemMallPackageDefShopIcon{"SystemMallPackageDef"};
	static constexpr Art GetTalent{"Talent"};
	static constexpr Art GetTalismanImage{"Talisman", Silent};
	static constexpr Art GetTarget{"Target"};
	static constexpr Art GetThreeConsumerCardBG{"ThreeConsumer/CardBG"};
	static constexpr Art GetThreeConsumerCardFaces{"ThreeConsumer/CardFaces", "ThreeConsumer/CardFaces/未查找到图片"};
	static constexpr Art GetThreeConsumerFunctionBtn{"ThreeConsumer/FunctionBtn"};
	// The message equals the default one of GetThreeConsumerFunctionBtn, so only the picture's
	// name can tell the two apart in the log. The folder is sought exactly as it is spelled here.
	static constexpr Art GetThreeConsumerFunctionBtnIcon{"ThreeConsumer/FuctionBtnIcon",
	                                                     "ThreeConsumer/FunctionBtn未查找到图片"};
	static constexpr Art GetThunder{"Animation/Thunder"};
	static constexpr Art GetTime_limited_items_defpicRes{"time_limited_items_def/SmallPic", Silent};
	static constexpr Art GetTime_limited_items_defRes{"time_limited_items_def", Silent};
	static constexpr Art GetTimeDigure{"TimeDigure"};
	// Same folder as GetFunctionIcon. Its message equals the default one of GetUnitPicture, so for
	// a line with UnitPicture look in FunctionIcon as well.
	static constexpr Art GetUnitFunctionIcon{"FunctionIcon", "UnitPicture未查找到图片"};
	static constexpr Art GetUnitIcon{"UnitIcon"};
	static constexpr Art GetUnitPicture{"UnitPicture"};
	static constexpr Art GetUnitTips{"UnitTips"};
	static constexpr Art GetVolcanicIslandImage{"VolcanicIsland", Silent};
	static constexpr Art GetVolcanicIslandRiddleImage{"VolcanicIsland/Riddle", Silent};
	static constexpr Art GetWaterPipeRes{"WaterPipe"};
	static constexpr Art GetWorldBossPic{"WorldBossPic"};
	static constexpr Art GetWuxing{"RemakeMap/Wuxing", "RemakeMap/Wuxing:"};
};
