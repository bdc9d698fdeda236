#include "game/shop/UI_Shelf.h"

COMPONENT(UI_Shelf);

void UI_Shelf::Show(std::string_view heading, size_t cards)
{
    m_Heading->SetActive(!heading.empty());
    m_HeadingText->SetText(heading);
    for (size_t i = 0; i < m_Cards.size(); ++i)
        m_Cards[i]->SetActive(i < cards);
}
