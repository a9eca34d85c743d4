namespace Engine;

/// <summary>New materials for pictures that are shown with an effect. Their properties are named in the shaders.</summary>
public static class Effects
{
    /// <summary>Shifts rows sideways by a noise texture and parts red and blue; plain until its properties are set.</summary>
    public static Material Glitch()
    {
        var material = new Material("Glitch");
        material.SetTexture("_NoiseTex", Resources.Load<Texture>("Effects/noise"));
        return material;
    }

    /// <summary>Lines, blur and a dark edge; plain until its properties are set.</summary>
    public static Material ScanLines() => new("ScanLines");

    /// <summary>Blurs everything alike.</summary>
    /// <param name="radius">In reference pixels, up to 18.</param>
    public static Material Blur(float radius)
    {
        var material = ScanLines();
        material.SetFloat("_InnerBlurIntensity", radius);
        material.SetFloat("_OuterBlurIntensity", radius);
        return material;
    }

    /// <summary>As <see cref="ScanLines"/>, without colours.</summary>
    public static Material Gray()
    {
        var material = ScanLines();
        material.SetFloat("_Gray", 1);
        return material;
    }
}
