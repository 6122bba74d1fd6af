// Boxes of the library in its shape with a tree of them, where its own would lose or cover figures.
#pragma once

#include "outside/browser/PageLimits.h"
#include "outside/browser/TableLayout.h"

#if BOXES_ARE_APART

namespace outside {

typedef std::shared_ptr<Box> BoxPtr;

// A table whose width is shared out here.
class TableBox : public litehtml::render_item_table
{
public:
    // Takes over only the element and the parent of the library's item.
    explicit TableBox(render_item_table& made) : render_item_table(made.src_el()) { parent(made.parent()); }
    // The grid keeps its own pointers to the cells, so exchanging boxes among the children alone
    // would leave it laying out the old ones.
    void Take(const std::map<BoxPtr, BoxPtr>& others) // in the place of its cells
    {
        for (int row = 0; m_grid && row < m_grid->rows_count(); ++row)
            for (int column = 0; column < m_grid->cols_count(); ++column)
                if (const auto other = others.find(m_grid->cell(column, row)->el); other != others.end())
                    m_grid->cell(column, row)->el = other->second;
    }

private:
    // ShareOut divides the room left after the gaps among the columns and asks for the size of
    // cells through the callback. While measuring, the sum of the columns is the whole answer;
    // otherwise the library's own layout follows.
    int _render(int x, int y, const litehtml::containing_block_context& around, litehtml::formatting_context* floats,
                bool secondPass) override
    {
        Patience::Check();
        if (!m_grid || !m_grid->cols_count())
            return render_item_table::_render(x, y, around, floats, secondPass);
        // While measuring, a width that is a share is set aside, so that neither the containing
        // block nor HowWide sees it. It belongs to the element and outlasts this call, so it is
        // put back before either way out.
        const litehtml::css_length given = css().get_width();
        if (Measuring::IsOn() && IsShare(given))
            src_el()->css_w().set_width(litehtml::css_length::predef_value(0));
        const litehtml::containing_block_context own = calculate_containing_block_context(around);
        const int gaps = GapsIn(*m_grid, css().get_border_collapse(), m_border_spacing_x, m_borders);
        // Each cell is rendered at the origin in a formatting context of its own, so its floats do
        // not mix with those around the table.
        const int columns = ShareOut(*m_grid, *src_el(), own.render_width - gaps, HowWide(), [&](Box& cell, int room) {
            const Measuring measuring;
            litehtml::formatting_context apart;
            return cell.render(0, 0, own.new_width(room), &apart);
        });
        src_el()->css_w().set_width(given);
        if (!Measuring::IsOn())
            return render_item_table::_render(x, y, around, floats, secondPass);
        // Columns of 300 with gaps of 20 make 320. The rows are not laid out, as only the width is
        // wanted.
        m_pos.width = columns + gaps;
        return width();
    }
    TableWidth HowWide() const
    {
        // The table-layout property counts only where a width is given. Without one, what matters
        // is whether a cell of another table lies anywhere above this one, not just directly
        // around it.
        if (!css().get_width().is_predefined())
            return src_el()->get_custom_property(litehtml::_id("table-layout"), "") == "fixed" ? TableWidth::Fixed
                                                                                               : TableWidth::Given;
        auto around = parent();
        while (around && DisplayOf(*around->src_el()) != litehtml::display_table_cell)
            around = around->parent();
        return around ? TableWidth::AsFilled : TableWidth::AsNeeded;
    }
};

// Lines that stay where they are when a float comes. The library lays the last one out anew for it, and would put its
// words behind the line above, which it aligns once more.
class LinesBox : public litehtml::render_item_inline_context
{
public:
    using render_item_inline_context::render_item_inline_context;

private:
    void fix_line_width(litehtml::element_float side, const litehtml::containing_block_context& size,
                        litehtml::formatting_context* floats) override
    {
        // Any break among the children will do as a marker. Without one, or with fewer than two
        // lines, there is nothing to protect and the library does it alone.
        const auto end = std::ranges::find_if(children(), [](const auto& part) { return part->src_el()->is_break(); });
        if (m_line_boxes.size() < 2 || end == children().end())
            return render_item_inline_context::fix_line_width(side, size, floats);
        // The last line is the one laid out anew; this is the one before it.
        auto& above = m_line_boxes.end()[-2]->items();
        std::vector<std::pair<BoxPtr, int>> places;
        // Aligning the line above once more would shift its words sideways, so their x is noted
        // here and restored at the end.
        for (const auto& item : above)
            if (item->get_type() == litehtml::line_box_item::type_text_part)
                places.emplace_back(item->get_el(), item->pos().x);
        // The marker is only lent to the line and comes out again as soon as the library is done.
        above.push_back(std::make_unique<litehtml::line_box_item>(*end)); // nothing goes behind a break
        render_item_inline_context::fix_line_width(side, size, floats);
        above.remove_if([&](const auto& item) { return item->get_el() == *end; });
        for (const auto& [part, x] : places)
            part->pos().x = x;
    }
    void apply_vertical_align() override
    {
        // The library moves the lines but not the inline boxes that hold backgrounds. The shift of
        // the first line shows how far: from 0 to 12, each ground goes down by 12 too.
        const int before = m_line_boxes.empty() ? 0 : m_line_boxes.front()->top();
        render_item_inline_context::apply_vertical_align();
        if (!m_line_boxes.empty() && m_line_boxes.front()->top() != before)
            MoveGrounds(*this, m_line_boxes.front()->top() - before);
    }
    static void MoveGrounds(Box& around, int down) // of badges, which would stay behind
    {
        // Goes down only through inline parts; anything else is left alone with all that it
        // contains.
        for (const BoxPtr& part : around.children()) {
            if (DisplayOf(*part->src_el()) != litehtml::display_inline)
                continue;
            litehtml::position::vector grounds;
            part->get_inline_boxes(grounds);
            for (litehtml::position& ground : grounds)
                ground.y += down;
            // The boxes were fetched as a copy, so the moved ones must be handed back.
            part->set_inline_boxes(grounds);
            MoveGrounds(*part, down);
        }
    }
};

// Puts such lines in the place of the library's own.
inline void KeepLines(Box& around, std::map<BoxPtr, BoxPtr>& kept)
{
    for (BoxPtr& part : around.children()) {
        // Inner boxes go first, so the words that move into a new box below have already had their
        // own lines replaced.
        KeepLines(*part, kept);
        if (!dynamic_cast<litehtml::render_item_inline_context*>(part.get()))
            continue;
        const auto lines = std::make_shared<LinesBox>(part->src_el());
        lines->parent(part->parent());
        // The words are taken out of the old box, so that they have one parent, the new one.
        for (const BoxPtr& word : std::exchange(part->children(), {}))
            lines->add_child(word);
        part->src_el()->add_render(lines);
        // The old pointer must be noted before the next step: part refers to the place in the
        // children, and assigning to it overwrites the key.
        kept[part] = lines;
        part = lines;
    }
    // Comes after the loop, when every replaced cell of this table is in the map.
    if (auto* const table = dynamic_cast<TableBox*>(&around))
        table->Take(kept);
}

}

#endif
