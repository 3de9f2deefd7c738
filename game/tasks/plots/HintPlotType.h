#pragma once

/// What a story belongs to: this decides what follows when it has been told.
enum class HintPlotType {
	新手引导,
	家园试炼开始剧情,
	家园试炼怪物剧情,
	家园试炼结束剧情,
	迷失之地格子解锁,
	迷失之地祭坛,
	动物入侵开场剧情,
	进入入侵地图剧情,
	科技迷城开场剧情一段,
	科技迷城开场剧情二段,
	科技迷城对话剧情,
	新战斗推图对话剧情一段,
	新战斗推图对话剧情二段,
	新战斗推图章节剧情,
	小狐狸剧情,
	巨兔,
	金字塔,
	车轮战,
	暮秋开场,
	击败象龟Boss,
	其他,
};
