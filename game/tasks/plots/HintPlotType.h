#pragma once

/// What a story belongs to: this decides what follows when it has been told.
enum class HintPlotType {
	新手引导,               ///< the tutorial; unused
	家园试炼开始剧情,       ///< the trial of the egg: the beginning of a stage
	家园试炼怪物剧情,       ///< before its fight
	家园试炼结束剧情,       ///< its end
	迷失之地格子解锁,       ///< what a guardian of the Lost Land says before he fights
	迷失之地祭坛,           ///< the altar there
	动物入侵开场剧情,       ///< the first word of the invasion
	进入入侵地图剧情,       ///< the first visit to one of its maps
	科技迷城开场剧情一段,   ///< the first sight of the city in the fog
	科技迷城开场剧情二段,   ///< the welcome there
	科技迷城对话剧情,       ///< one of its four recordings
	新战斗推图对话剧情一段, ///< the first talk before the campaign
	新战斗推图对话剧情二段, ///< the second
	新战斗推图章节剧情,     ///< the story of a chapter there
	小狐狸剧情,             ///< the little fox
	巨兔,                   ///< the giant rabbit
	金字塔,                 ///< the pyramid
	车轮战,                 ///< the wheel battle
	暮秋开场,               ///< the arrival on the autumn map
	击败象龟Boss,           ///< the giant tortoise is beaten
	其他,                   ///< any other: nothing follows by itself
};
