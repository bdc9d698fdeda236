#pragma once
#include "engine/ui/Text.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/Singleton.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/ItemFilter.h"
#include "game/ui/RowList.h"

// What the build menu's lists of buildings and of troops have in common: the part of a catalogue that passes the
// filter, a row for each.
template <class Tab, class Item> class UI_ItemTab : public Singleton<Tab> {
public:
    // From the top, or where the player was if he looks for the same as before.
    void Populate(const ItemFilter& filter)
    {
        size_t top = size_t(m_List->First());
        float below = m_List->BelowEdge(int(top));
        const Item* first = filter == m_Filter && top < m_Filtered.size() ? m_Filtered[top] : nullptr;
        m_Filter = filter;
        ShowThose([&](const Item& item) { return IsListed(item) && Passes(item, filter); });
        if (auto kept = std::ranges::find(m_Filtered, first); kept != m_Filtered.end())
            m_List->ScrollTo(int(kept - m_Filtered.begin()), below);
    }
    // During the tutorial only these two, whichever the player has begun with.
    void TutorialFilter()
    {
        ShowThose([&](const Item& item) { return std::ranges::count(m_TutorialItems, item.m_TechnicalName) > 0; });
    }
    bool CanAffordNextUpgrade() const
    {
        return UserAccountManager::Instance()->GetKoins() > Price() && HasAnythingToSell();
    }
    // The button in the row of an item that is in view, or none.
    Ref<SceneObject> GetPurchaseButton(std::string_view techName) const
    {
        for (int i = 0; i < int(m_Filtered.size()); ++i)
            if (auto row = m_Filtered[size_t(i)]->m_TechnicalName == techName ? m_List->RowOf(i) : nullptr)
                return row->Find("Buy");
        return nullptr;
    }

protected:
    Fields Bound() override { return { FIELD(m_List), FIELD(m_NoResult), FIELD(m_TutorialItems) }; }
    void OnEnable() override
    {
        Singleton<Tab>::OnEnable();
        this->template Listen<&UI_ItemTab::UpdateUI>(GlobalEvents::OnKoinsChanged);
        UpdateUI();
    }

    virtual const std::vector<Item>& Catalogue() const = 0;
    virtual const ZimzimNumber& Price() const = 0; // of the next one, whichever it is
    virtual bool HasAnythingToSell() const { return true; }
    virtual bool IsListed(const Item&) const { return true; }
    virtual bool Passes(const Item& item, const ItemFilter& filter) const = 0;
    virtual void FillRow(SceneObject& row, const Item& item) = 0;
    virtual std::string_view WhyEmpty() const = 0; // the id of what an empty list says

private:
    template <class Test> void ShowThose(Test isShown)
    {
        m_Filtered.clear();
        for (const Item& item : Catalogue())
            if (!item.m_TechnicalName.empty() && isShown(item))
                m_Filtered.push_back(&item);
        m_NoResult->Object().SetActive(m_Filtered.empty());
        m_NoResult->SetText(Global_Localisation::GetText(WhyEmpty()));
        m_List->Show(int(m_Filtered.size()), To<&UI_ItemTab::Fill>(this));
    }
    void Fill(SceneObject& row, int index) { FillRow(row, *m_Filtered[size_t(index)]); }
    void UpdateUI() { m_List->Refresh(); }

    Ref<RowList> m_List;
    Ref<Text> m_NoResult;
    std::vector<std::string> m_TutorialItems;
    ItemFilter m_Filter; // of the last time
    std::vector<const Item*> m_Filtered; // rows of the catalogue, which stays for the whole run
};
