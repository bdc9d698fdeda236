#pragma once
#include <algorithm>

// Takes the first of several equal items out of a list; nothing happens where there is none.
template <class List, class Item> void RemoveFirst(List& list, const Item& item)
{
    if (auto found = std::ranges::find(list, item); found != list.end())
        list.erase(found);
}
