# 均线策略: 短期均线上穿长期均线时买入, 下穿时卖出
CODES = ["600000", "600036", "600519"]
SHORT, LONG = 5, 20
LOT = 100           # 每次一手


def average(prices, days):
	return sum(prices[-days:]) / days


def on_day(market, account):
	for code in CODES:
		prices = market.closes(code, LONG + 1)
		if len(prices) <= LONG:
			continue        # 新股, 数据不足
		before = average(prices[:-1], SHORT) - average(prices[:-1], LONG)
		now = average(prices, SHORT) - average(prices, LONG)
		if before <= 0 < now:
			account.buy(code, LOT)
		elif before >= 0 > now:
			account.sell(code, account.holding(code))


def on_close(market, account):
	print("持仓市值 %.2f" % account.worth())
