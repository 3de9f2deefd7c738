#pragma once

/// How something was gained. What only comes back (退还) is no gain for tasks that count these.
enum class DropPropWay {
	其他,           ///< in any other way
	商品购买,       ///< bought
	打捞,           ///< drawn from the salvage
	兑换获取,       ///< exchanged for something else
	捕捉,           ///< caught in a snare
	服务端补发,     ///< sent by the game service to make up for something
	游戏内直接掉落, ///< from a chest, the campaign or a pass
	月卡,           ///< from the month card or its wheel
	春节兑换,       ///< exchanged at the Spring Festival; unused
	退还            ///< given back
};
