#pragma once
#include "engine/render/Material.h"

class DrawList;
class Model;
class ModelMesh;

// Base of what is drawn in the world. Hidden or disabled ones are not asked.
class Drawable : public Component {
public:
    virtual void Draw(DrawList& list) = 0;
    static const std::vector<Drawable*>& All() { return s_All; } // those running

protected:
    // A subclass with callbacks of its own calls these.
    void OnEnable() override;
    void OnDisable() override;

private:
    size_t m_Place = 0;
    static inline std::vector<Drawable*> s_All;
};

// Shows a model, or one moving part of it, at its object's place.
class Renderer : public Drawable {
public:
    Fields Bound() override;
    void Draw(DrawList& list) override;

    // The mesh shown; null without a model.
    Ref<ModelMesh> Mesh() const;
    void SetModel(Ref<Model> model, std::string_view part = "*");
    Ref<Model> GetModel() const { return m_Model; }
    const std::string& PartName() const { return m_Part; }

    Material m_Material;

private:
    void OnFieldsWritten() override;

    Ref<Model> m_Model;
    std::string m_Part = "*"; // "*" all in one, "" what keeps still, else a part by name
    Colour m_Colour { 1, 1, 1, 0 }; // a tint for animations; alpha is its share
    bool m_Land = false; // never moves: joined with all other land; shadows fall on it
    mutable Ref<ModelMesh> m_Mesh;
};

// The soft round shadow under a thing, drawn on land only.
class BlobShadow : public Renderer {
public:
    Fields Bound() override;
    void Draw(DrawList& list) override;

    float m_Foot = 0.4f; // radius of what stands there

private:
    unsigned m_Place = 0; // as it was in the last picture
    float m_Strength = 0; // likewise
    int m_Stands = 0; // for so many pictures
};
