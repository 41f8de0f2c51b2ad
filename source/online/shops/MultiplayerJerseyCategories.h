#pragma once

#include "online/shops/JerseyWardrobe.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class CustomScrollRect;
class KitPreview;
class ShopPicture;
class Text;
class UIGenericButton;

// The ranked team's jerseys: a button for each category.
class MultiplayerJerseyCategories : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerJerseyCategories);

protected:
    void OnShow() override;

private:
    void OnCategoryButtonPressed(int category);

    std::vector<Handle<GameObject>> m_CategoriesButton;
};

// The jerseys of one category in a row. The preview shows the one in the middle.
class UIMultiplayerJerseySelectionView : public Orvel::UI::AnimatableState
{
    REFLECTED(UIMultiplayerJerseySelectionView);

public:
    void SetCategory(std::string category) { m_Category = std::move(category); }  // call it before the screen is shown

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void Fill(int id);  // scrolls to that jersey; -1: the one that the team wears
    void OnCurrentJerseyChanged(int page);
    void ShowButton();
    void OnButtonClick();

    std::string                       m_Category;
    std::vector<JerseyWardrobe::Item> m_JerseyItems;
    int                               m_CurrentJersey = -1;  // its index in the row
    Handle<Text>                      m_HeaderText;
    Handle<Text>                      m_JerseyName;
    Handle<CustomScrollRect>          m_Scroller;
    Handle<GameObject>                m_SampleJersey;
    std::vector<Handle<GameObject>>   m_Tiles;
    Handle<KitPreview>                m_Preview;
    Handle<UIGenericButton>           m_Button;
};
