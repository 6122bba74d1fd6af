// What a container's page shows of trading: orders, one a line, and what is offered of a security.
#pragma once

#include "ContainerPage.h"

class OrderList
{
public:
    enum Look { Whole, Narrow };
    OrderList(Exchange& exchange, Look look) : m_exchange(exchange), m_look(look) {}

    void Open(IZAMContainer* page, CPoint at, int rows);
    void Show(const std::vector<Order>& orders, size_t first = 0); // as many as it has rows
    int Id() const { return m_grid; }
    CSize Size() const;
    size_t SecurityAt(int row) const; // also when the rows were sorted; Exchange::kNone: there is no order
    static std::string StateOf(const Order&);

private:
    Exchange& m_exchange;
    const Look m_look;
    IZAMContainer* m_page = nullptr;
    int m_grid = -1, m_rows = 0;
};

// What a trader looks at when he orders, in two cards: the five best prices at which others sell a security and the
// five at which they buy it, and what was ordered today.
class Dealings
{
public:
    Dealings(Exchange& exchange, OrderList::Look look) : m_exchange(exchange), m_today(exchange, look) {}
    void Open(IZAMContainer* page, CPoint at);
    void Show(size_t security);

private:
    void ShowOffers(const Security&);

    Exchange& m_exchange;
    OrderList m_today;
    IZAMContainer* m_page = nullptr;
    int m_offers = -1;
};
